#include "units/orders/escapefrombigfiretask.h"

#include "incidents/map/scene.h"
#include "simulation/fire/cityfire.h"
#include "units/map/unit.h"
#include "units/orders/unitsonway.h"

namespace corvantis {
namespace {

constexpr int ESCAPE_RANGE = 20;  // cells

}  // namespace

EscapeFromBigFireTask::EscapeFromBigFireTask(Unit& unit, CityFire& fire, Scene* expectedAt)
    : FireTask(unit, fire), expectedAt_(expectedAt) {}

void EscapeFromBigFireTask::TaskStarted() {
  if (expectedAt_) JoinUnitsOnWay(*expectedAt_, unit_);
}

// The order that waits behind it joins again.
void EscapeFromBigFireTask::TaskEnded() { LeaveUnitsOnWay(expectedAt_, unit_); }

void EscapeFromBigFireTask::Abort() {
  FireTask::Abort();
  TurnBack(expectedAt_, unit_);
}

engine::Routine EscapeFromBigFireTask::Execute() {
  const BigFireGrid& grid = fire_.Grid();
  while (grid.At(unit_.Position()).fire > 0) {
    const auto safe = grid.FindSafeCell(unit_.Position(), ESCAPE_RANGE, tried_);
    if (!safe) break;
    tried_.push_back(*safe);
    bool arrived = false;
    const auto isSafe = [&] { return grid[*safe].fire <= 0; };
    co_await Drive(*grid.RoadIn(*safe), arrived, isSafe, UnitStatusType::GOING);
    co_await engine::NextFrame();
  }
}

}  // namespace corvantis
