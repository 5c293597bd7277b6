#include "units/orders/extinguishgridfiretask.h"

#include <algorithm>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "simulation/fire/cityfire.h"
#include "units/map/unit.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/orders/gotopoitask.h"

namespace corvantis {

engine::Routine ExtinguishGridFireTask::Execute() {
  if (lastPlace_ && !IsFireAround()) co_return GoOnAtNearestFire(*lastPlace_);
  for (bool arrived = true; arrived && IsFireAround();) {
    lastPlace_ = unit_.Position();
    co_await Spray();
    if (!HasWater()) {
      const auto refill = std::make_shared<RefillWaterTask>(unit_);
      refill->owesAnswer = false;  // it has said that its tank is empty
      unit_.TryEnqueueTask(refill);
      co_return GoOnAtNearestFire(unit_.Position());
    }
    const auto next = FindNextPlace();
    if (!next || !Config::instance().devConfig.bigFire->unitMoveToNextFire) co_return;
    co_await Drive(*next, arrived);
  }
}

std::optional<engine::Vector3> ExtinguishGridFireTask::FindNextPlace() const {
  const BigFireGrid& grid = fire_.Grid();
  std::optional<engine::Vector3> best;
  ptrdiff_t most = 0;
  for (const engine::Vector2Int step : BigFireGrid::SIDES) {
    const engine::Vector2Int cell = grid.CellAt(unit_.Position()) + step;
    const auto burning =
        std::ranges::count_if(BigFireGrid::SIDES, [&](auto side) { return grid[cell + side].fire > 0; });
    if (const auto road = grid.RoadIn(cell); road && burning > most) best = road, most = burning;
  }
  return best;
}

void ExtinguishGridFireTask::GoOnAtNearestFire(engine::Vector3 place) {
  const auto fight = ExtinguishAnyGridFireTask::AtNearestScene(unit_, fire_, place);
  if (!fight) return;
  fight->owesAnswer = false;
  unit_.TryEnqueueTask(fight);
}

}  // namespace corvantis
