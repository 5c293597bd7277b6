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
  way_ = nullptr;
  hose_.reset();
}

engine::Vector3 FireTask::Place() const {
  return way_ && !way_->vectorPath.empty() ? way_->vectorPath.back() : unit_.Position();
}

engine::Routine FireTask::FindNearest(std::optional<engine::Vector3>& found, std::function<bool(engine::Vector3)> suits,
                                      float spacing, std::function<float(engine::Vector3)> price) {
  way_ = unit_.GetPathToNearest(std::move(suits), spacing, std::move(price));
  while (!way_->isDone) co_await engine::NextFrame();
  found = way_->vectorPath.empty() ? std::nullopt : std::optional(Place());
}

engine::Routine FireTask::Drive(engine::Vector3 target, bool& arrived, std::function<bool()> goesOn,
                                UnitStatusType status) {
  const auto move = unit_.GetMoveTask(target, false);
  if (auto* onRoads = dynamic_cast<RoadMoveTask*>(move.get()))
    onRoads->checkLastNodeDistance = false, onRoads->way = way_;
  step_ = move;
  unit_.squad->isInBase = false;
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
  way_ = nullptr;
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
