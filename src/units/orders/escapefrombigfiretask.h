#pragma once
#include "units/orders/firetask.h"

namespace corvantis {

// Drives out of the flames.
class EscapeFromBigFireTask final : public FireTask {
 public:
  EscapeFromBigFireTask(Unit& unit, CityFire& fire) : FireTask(unit, fire) { owesAnswer = false; }
  engine::Routine Execute() override;
};

}  // namespace corvantis
