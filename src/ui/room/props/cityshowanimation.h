// A city that rises in a circle around this object: each building grows once the radius, which somebody else animates,
// has passed it.
#pragma once
#include <vector>

#include "ui/room/props/revealshadercontroller.h"

namespace corvantis {

class CityShowAnimation final : public RevealShaderController {
 public:
  static constexpr const char* typeName = "CityShowAnimation";
  static void Describe(engine::Members<CityShowAnimation>& members);

  bool startIt = false;      // no building comes before
  float resampleFactor = 1;  // the share of them that takes part

  void StartAnimation();

 private:
  using Buildings = std::vector<engine::Ref<engine::SceneObject>>;

  void Started() override;
  float DistanceTo(const engine::SceneObject& building) const;
  engine::Routine Reveal(Buildings buildings);

  engine::Ref<engine::SceneObject> buildingRoot_;
  bool activateOnStart_ = false;
};

}  // namespace corvantis
