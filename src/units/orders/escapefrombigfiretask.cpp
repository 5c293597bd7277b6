#include "units/orders/escapefrombigfiretask.h"

#include "simulation/fire/cityfire.h"
#include "units/map/unit.h"

namespace corvantis {

// As soon as it stands safe it goes on with its orders, wherever that is.
engine::Routine EscapeFromBigFireTask::Execute() {
  const BigFireGrid& grid = fire_.Grid();
  const auto isSafe = [&](engine::Vector3 place) { return !grid.At(place).isBurning; };
  while (grid.At(unit_.Position()).fire > 0) {
    std::optional<engine::Vector3> safe;
    co_await FindNearest(safe, isSafe);
    if (!safe) break;
    bool arrived = false;
    const auto goesOn = [&] { return isSafe(*safe); };
    co_await Drive(*safe, arrived, goesOn, UnitStatusType::GOING);
    co_await engine::NextFrame();
  }
}

}  // namespace corvantis
