#include "units/orders/transporttopoitask.h"

#include "catalogue/objecttype.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"
#include "units/radio/radiomessage.h"

namespace corvantis {

TransportToPOITask::TransportToPOITask(Unit& unit, PoiType station, Scene* scene, bool outsideCity)
    : unit_(unit), station_(station), scene_(scene), goToPOI_(unit, station, true, std::nullopt, outsideCity) {}

void TransportToPOITask::TaskStarted() {
  if (scene_ && station_ == PoiType::HOSPITAL) unit_.TellOnRadio(RadioLine::MED_TRANSPORT);
}

engine::Routine TransportToPOITask::Execute() {
  co_await goToPOI_.Execute();
  if (!goToPOI_.HasArrived()) co_return;
  unit_.TransportedToPOI();
  co_await engine::NextFrame();
  if (IsStillNeeded())
    co_await Subtask(std::make_shared<SolveSceneTask>(unit_, scene_));
  else if (unit_.SquadType() != ObjectType::FIRE)
    unit_.TellOnRadio(RadioLine::RESOLVED);
}

bool TransportToPOITask::IsStillNeeded() const {
  if (!scene_ || scene_->HasEnded() || !scene_->onsite) return false;
  const OnsiteScene& stage = *scene_->onsite;
  if (station_ == PoiType::POLICE_STATION) return stage.RequiresPolice();
  return station_ == PoiType::HOSPITAL ? stage.RequiresMedical() : stage.RequiresFire();
}

void TransportToPOITask::Abort() { goToPOI_.Abort(); }

}  // namespace corvantis
