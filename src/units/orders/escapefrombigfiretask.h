#pragma once
#include <vector>

#include "units/orders/firetask.h"

namespace corvantis {

class Scene;

// Drives out of the flames. Then it goes back to the fire that it was fighting, on to where it was sent by a road that
// doesn't burn, or brings its passengers home.
class EscapeFromBigFireTask final : public FireTask {
 public:
  EscapeFromBigFireTask(Unit& unit, CityFire& fire, Scene* foughtScene);
  engine::Routine Execute() override;

  std::vector<engine::Ref<Scene>> ordered;

 private:
  void CarryOn();

  engine::Ref<Scene> foughtScene_;
  const bool wasFighting_;
  std::vector<engine::Vector2Int> tried_;
};

}  // namespace corvantis
