#include "units/orders/escapefrombigfiretask.h"

#include "simulation/fire/cityfire.h"
#include "units/map/unit.h"

namespace corvantis {

// As soon as it stands safe it goes on with its orders, wherever that is.
engine::Routine EscapeFromBigFireTask::Execute() {
  const BigFireGrid& grid = fire_.Grid();
  const auto isSafe = [&](engine::Vector3 place) { return !grid.At(place).isBurning; };
  while (grid.At(unit_.Position()).fire > 0) {
    std::optional<Goal> safe;
    co_await FindNearest(isSafe, safe);
    if (!safe) break;
    bool arrived = false;
    const auto goesOn = [&] { return !grid.At(safe->place).isBurning; };
    co_await Drive(safe->place, arrived, goesOn, UnitStatusType::GOING);
    co_await engine::NextFrame();
  }
}

}  // namespace corvantis
