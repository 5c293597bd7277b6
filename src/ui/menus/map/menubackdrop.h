// What lies behind the main menu: a city, and the ways of some squads through it.
#pragma once
#include <memory>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class CityPicture;
class RoadGraph;

class MenuBackdrop final : public engine::Component {
 public:
  static constexpr const char* typeName = "MenuBackdrop";
  static void Describe(engine::Members<MenuBackdrop>& members);

 private:
  void Started() override;
  void RectChanged() override;
  engine::Routine Show();
  engine::Routine LoadRoads(std::shared_ptr<RoadGraph>& roads);
  engine::Routine DrawRoutes(std::shared_ptr<RoadGraph> roads);

  engine::Ref<CityPicture> picture_;
  engine::Vector2 center_;
  engine::Ref<engine::SceneObject> cover_;  // hides the map until it is whole
  engine::Ref<engine::SceneObject> focus_;  // where the middle of the city is shown
};

}  // namespace corvantis
