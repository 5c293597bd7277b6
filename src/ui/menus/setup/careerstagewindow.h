// Asks at which stage a free game begins. Those above the highest one reached are locked.
#pragma once
#include <optional>
#include <string>

#include "config/enums/careerstage.h"
#include "engine/scene/component.h"

namespace corvantis {

class CareerStageWindow final : public engine::Component {
 public:
  static constexpr const char* typeName = "CareerStageWindow";
  static void Describe(engine::Members<CareerStageWindow>& members);

  static std::string NameOf(CareerStage stage);

  // Either comes when it has closed.
  engine::Event<CareerStage> OnSelect;
  engine::Event<> Cancelled;

  void Show(std::optional<CareerStage> chosen);

 private:
  void FillLabel(engine::SceneObject& label, CareerStage stage, bool isLocked);

  engine::Ref<engine::SceneObject> choice_;  // the template
};

}  // namespace corvantis
