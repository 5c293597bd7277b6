#include "units/orders/firetask.h"

#include "calendar/timecontroller.h"
#include "map/paths/path.h"
#include "simulation/fire/cityfire.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/movement/roadmovetask.h"
#include "units/orders/gotopoitask.h"

namespace corvantis {

void FireTask::Abort() {
  if (step_) step_->Abort();
  hose_.reset();
}

engine::Routine FireTask::FindNearest(std::function<bool(engine::Vector3)> suits, std::optional<Goal>& found,
                                      float spacing) {
  const auto path = unit_.GetPathToNearest(std::move(suits), spacing);
  while (!path->isDone) co_await engine::NextFrame();
  found.reset();
  if (!path->vectorPath.empty()) found = {path->vectorPath.back(), path->GetTotalLength(), path};
}

engine::Routine FireTask::Drive(Goal target, bool& arrived, std::function<bool()> goesOn, UnitStatusType status) {
  const auto move = unit_.GetMoveTask(target.place, false);
  if (auto* onRoads = dynamic_cast<RoadMoveTask*>(move.get()))
    onRoads->checkLastNodeDistance = false, onRoads->way = target.way;
  step_ = move;
  unit_.sirenOn = true;
  unit_.SetStatus(status);
  engine::Routine driving = move->Execute();
  for (driving.Step(); !driving.Done() && (!goesOn || goesOn()); driving.Step()) co_await engine::NextFrame();
  arrived = driving.Done() && !move->PathFailed();
  if (!driving.Done()) {
    move->Abort();
    unit_.SetStatus(status);  // it isn't idle now
  }
  step_ = nullptr;
}

engine::Routine FireTask::Spray() {
  unit_.sirenOn = true;
  unit_.SetStatus(UnitStatusType::SOLVING_INCIDENT);
  hose_.emplace(unit_, fire_);
  while (hose_ && hose_->HasWork() && HasWater()) {
    hose_->Spray(TimeController::GameTimeDelta());
    co_await engine::NextFrame();
  }
  hose_.reset();
  unit_.sirenOn = false;
}

engine::Routine FireTask::Refill() {
  step_ = std::make_shared<RefillWaterTask>(unit_);
  co_await step_->Execute();
  step_ = nullptr;
}

bool FireTask::IsRefilling() const { return dynamic_cast<const RefillWaterTask*>(step_.get()); }

bool FireTask::IsFireAround() const {
  const engine::Vector2Int cell = fire_.Grid().CellAt(unit_.Position());
  return fire_.Grid()[cell].fire > 0 || fire_.Grid().GetMaxAdjacentFire(cell) > 0;
}

bool FireTask::HasWater() const { return unit_.squad->WaterAmount() > 0; }

}  // namespace corvantis
