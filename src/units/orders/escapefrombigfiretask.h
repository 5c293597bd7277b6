#pragma once
#include <vector>

#include "units/orders/firetask.h"

namespace corvantis {

// Drives out of the flames.
class EscapeFromBigFireTask final : public FireTask {
 public:
  EscapeFromBigFireTask(Unit& unit, CityFire& fire) : FireTask(unit, fire) {}
  engine::Routine Execute() override;

 private:
  std::vector<engine::Vector2Int> tried_;
};

}  // namespace corvantis
