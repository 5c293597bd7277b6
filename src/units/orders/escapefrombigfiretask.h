#pragma once
#include <vector>

#include "units/orders/firetask.h"

namespace corvantis {

class Scene;

// Drives out of the flames, and then back to the fire that the unit was fighting. All other orders are lost.
class EscapeFromBigFireTask final : public FireTask {
 public:
  EscapeFromBigFireTask(Unit& unit, CityFire& fire, Scene* foughtScene);
  engine::Routine Execute() override;

 private:
  engine::Ref<Scene> foughtScene_;
  const bool wasFighting_;
  std::vector<engine::Vector2Int> tried_;
};

}  // namespace corvantis
