#include "units/orders/transporttopoitask.h"

#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"

namespace corvantis {

TransportToPOITask::TransportToPOITask(Unit& unit, PoiType station, Scene* scene, bool outsideCity)
    : unit_(unit), station_(station), scene_(scene), goToPOI_(unit, station, true, std::nullopt, outsideCity) {}

std::optional<engine::Vector3> TransportToPOITask::GetDestination() const {
  return solveSceneTask_ ? solveSceneTask_->GetDestination() : goToPOI_.GetDestination();
}

void TransportToPOITask::TaskStarted() {
  if (scene_ && station_ == PoiType::HOSPITAL) unit_.TellOnRadio(RadioLine::MED_TRANSPORT);
}

engine::Routine TransportToPOITask::Execute() {
  co_await goToPOI_.Execute();
  if (!goToPOI_.HasArrived()) co_return;
  unit_.TransportedToPOI();
  co_await engine::NextFrame();
  if (!IsStillNeeded()) {
    if (unit_.SquadType() != ObjectType::FIRE) unit_.TellOnRadio(RadioLine::RESOLVED);
    co_return;
  }
  solveSceneTask_ = std::make_shared<SolveSceneTask>(unit_, *scene_);
  solveSceneTask_->TaskStarted();
  co_await solveSceneTask_->Execute();
}

bool TransportToPOITask::IsStillNeeded() const {
  if (!scene_ || scene_->HasEnded() || !scene_->onsite) return false;
  const OnsiteScene& stage = *scene_->onsite;
  if (station_ == PoiType::POLICE_STATION) return stage.RequiresPolice();
  return station_ == PoiType::HOSPITAL ? stage.RequiresMedical() : stage.RequiresFire();
}

bool TransportToPOITask::CheckExecutionConditions() {
  return !solveSceneTask_ || solveSceneTask_->CheckExecutionConditions();
}

void TransportToPOITask::TaskEnded() {
  if (solveSceneTask_) solveSceneTask_->TaskEnded();
}

void TransportToPOITask::Abort() {
  goToPOI_.Abort();
  if (solveSceneTask_) solveSceneTask_->Abort();
}

}  // namespace corvantis
