// Carries what was just bought at the pointer, until a click places it or a right click gives it back.
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace corvantis {

class FacilityCursor final : public engine::Component {
 public:
  static constexpr const char* typeName = "FacilityCursor";
  static void Describe(engine::Members<FacilityCursor>& members);

 private:
  class Clicks;

  void Created() override;
  void Update() override;
  void ShowPlacing();

  engine::Ref<engine::SceneObject> preview_, refused_;
  std::shared_ptr<Clicks> clicks_;
};

}  // namespace corvantis
