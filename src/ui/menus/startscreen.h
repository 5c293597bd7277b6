// The menu: the cities to choose from.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Column;
}

namespace corvantis {

class StartScreen final : public engine::Component {
 public:
  static constexpr const char* typeName = "StartScreen";
  static void Describe(engine::Members<StartScreen>& members);

 private:
  void Started() override;
  void RectChanged() override;
  engine::Routine ListCities();

  engine::Ref<engine::Column> menu_;
  engine::Ref<engine::SceneObject> city_;  // the template of a row
};

}  // namespace corvantis
