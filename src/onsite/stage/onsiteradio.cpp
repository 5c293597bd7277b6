#include "onsite/stage/onsiteradio.h"

#include <algorithm>

#include "config/config.h"
#include "config/gameconfig.h"
#include "duty/gamemanager.h"
#include "engine/base/clock.h"
#include "engine/base/enumtable.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/map/scene.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/saves/progressdata.h"
#include "onsite/items/injuredobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr double BACK_UP_INTERVAL = 30, QUIET_AFTER_FIGHTING = 15, JUST_NOW = 5;  // real seconds

constexpr engine::EnumTable<OnsiteRadio::Need::DOCTOR, RadioLine> REQUESTS = {
    {RadioLine::MED_REQ, RadioLine::POLICE_REQ, RadioLine::FIREMEN_NEED_BACKUP, RadioLine::POL_TRANS_REQ,
     RadioLine::MED_TRANS_REQ, RadioLine::DOCTOR_NEEDED}};

bool IsHereOrComing(const OnsiteScene& stage, ObjectType service) {
  const auto stays = [&](const SquadObject* vehicle) {
    return vehicle->Active() && vehicle->GetPhase() != SquadObject::Phase::LEAVING && vehicle->squad->Type() == service;
  };
  return std::ranges::any_of(stage.squadsMade, stays) || stage.radio.IsComing(service);
}

// It waited there while the caller still talked, or gets off right after the first.
bool HasJustArrived(const Unit& unit, const Scene& scene) {
  const auto* order = unit.GetTaskExecuter().Current<SolveSceneTask>();
  return order && order->scene == &scene && !unit.atOnsite;
}

bool AnyHas(const std::vector<engine::Ref<Unit>>& units, bool (Squad::*seats)() const) {
  return std::ranges::any_of(units, [=](const Unit* unit) { return unit && (*unit->squad.*seats)(); });
}

bool IsForHospital(OnsiteItemType type) { return OnsiteLogic::IsInjured(type) && type != OnsiteItemType::INJURED; }

}  // namespace

void OnsiteRadio::NotifyOnce(Need need, SquadObject& squad) {
  if (IsForMedics(need)) need = Need::MEDICAL;
  auto& noticedBy = requests_[need].noticedBy;
  if (!squad.Active() || std::ranges::count(noticedBy, &squad) || !IsOpen(need)) return;
  if (noticedBy.empty() && !HasAsked(need, JUST_NOW)) Ask(need, squad.unit);
  noticedBy.push_back(&squad);
}

// Where none are, nobody asks for more stretchers.
bool OnsiteRadio::IsForMedics(Need need) const { return need == Need::MEDICAL_TRANSPORT && IsOpen(Need::MEDICAL); }

bool OnsiteRadio::HasAsked(Need need, double withinSeconds) {
  return secondsPlayed_ - requests_[need].askedAt <= withinSeconds;
}

// A growing fire makes them ask too.
void OnsiteRadio::Ask(Need need, Unit* speaker) {
  if (!speaker || (need == Need::FIRE && HasAsked(need, BACK_UP_INTERVAL))) return;
  requests_[need].askedAt = secondsPlayed_;
  speaker->TellOnRadio(REQUESTS[need]);
}

bool OnsiteRadio::IsComing(ObjectType service) const {
  const auto fits = [=](const Unit* unit) { return unit && unit->SquadType() == service; };
  return std::ranges::any_of(stage_.sceneMarker->unitsOnWay, fits) ||
         std::ranges::any_of(GameManager::instance->unitList, [&](const Unit* unit) {
           return fits(unit) && HasJustArrived(*unit, *stage_.sceneMarker);
         });
}

bool OnsiteRadio::IsMet(Need need) const {
  if (need == Need::MEDICAL || need == Need::DOCTOR) return IsHereOrComing(stage_, ObjectType::MEDICAL);
  if (need == Need::POLICE) return IsHereOrComing(stage_, ObjectType::POLICE);
  if (need == Need::FIRE) return IsHereOrComing(stage_, ObjectType::FIRE);
  const auto seats = need == Need::POLICE_TRANSPORT ? &Squad::HasFreeSuspectSeats : &Squad::HasFreeInjuredSeats;
  return AnyHas(stage_.units, seats) || AnyHas(stage_.sceneMarker->unitsOnWay, seats);
}

bool OnsiteRadio::IsLeft(Need need) const {
  switch (need) {
    case Need::POLICE:
      return stage_.RequiresPolice();
    case Need::FIRE:
      return stage_.RequiresFire();
    case Need::POLICE_TRANSPORT:
      return OnsiteLogic::GetWorkableOnsiteItemsCount(stage_, OnsiteLogic::Is<OnsiteItemType::SUSPECT_IN_CHAINS>) > 0;
    case Need::MEDICAL_TRANSPORT:
      return OnsiteLogic::GetWorkableOnsiteItemsCount(stage_, IsForHospital) > 0;
    case Need::MEDICAL:
    case Need::DOCTOR:
      break;
  }
  return stage_.RequiresMedical();
}

bool OnsiteRadio::AsksForServices() const { return !stage_.IsSearchScene() && !stage_.IsScenario(); }

void OnsiteRadio::CheckMissingServices(SquadObject& squad) {
  if (!AsksForServices()) return;
  for (const Need need : {Need::MEDICAL, Need::MEDICAL_TRANSPORT, Need::POLICE, Need::FIRE})
    if (IsOpen(need)) return NotifyOnce(need, squad);
}

void OnsiteRadio::CheckBlocker(const OnsiteItemObject& blocker, SquadObject& squad) {
  if (!AsksForServices()) return;
  const OnsiteItemType type = blocker.OnsiteType();
  if (OnsiteLogic::RequiresFire(type)) NotifyOnce(Need::FIRE, squad);
  if (OnsiteLogic::RequiresPolice(type)) NotifyOnce(Need::POLICE, squad);
  if (OnsiteLogic::IsInjured(type)) NotifyOnce(Need::MEDICAL, squad);
}

// Only where doctors are for hire. Medics can hold any patient too.
void OnsiteRadio::CheckDoctor(const IncidentInjured& patient, const TeamMemberObject& helper) {
  if (LevelDataHelper::Level().progressData->advancedMembersUnlock && OnsiteLogic::NeedDoctor(patient, *helper.member))
    NotifyOnce(Need::DOCTOR, helper.squadObject);
}

bool OnsiteRadio::AreLeftInChains(const SquadObject& lastSquad) const {
  // With prisoners on board it comes back for the others.
  return stage_.units.empty() && lastSquad.squad->Passengers().empty() && IsOpen(Need::POLICE_TRANSPORT);
}

void OnsiteRadio::SquadLeft(const SquadObject& squad) {
  if (stage_.HasEnded()) return;
  if (AreLeftInChains(squad)) Ask(Need::POLICE_TRANSPORT, squad.unit);
  for (auto& [need, request] : requests_) {
    const bool hasSpoken = !request.noticedBy.empty() && request.noticedBy.front() == &squad;
    std::erase(request.noticedBy, &squad);
    if (hasSpoken && !request.noticedBy.empty() && IsOpen(need) && !IsForMedics(need))
      Ask(need, request.noticedBy.front()->unit);
  }
}

void OnsiteRadio::SceneTypeChanged(SceneType oldType, SceneType newType) {
  constexpr std::pair<SceneType, Need> SERVICES[] = {
      {SceneType::POLICE, Need::POLICE}, {SceneType::FIRE, Need::FIRE}, {SceneType::MEDICAL, Need::MEDICAL}};
  for (const auto& [type, need] : SERVICES)
    if (HasAll(Without(newType, oldType), type) && !IsMet(need)) {
      if (!HasAsked(need, JUST_NOW)) Ask(need, FirstUnit());
      return;
    }
}

void OnsiteRadio::TellCantLeaveInjured(Unit& speaker) {
  const double now = engine::TheClock().Time();
  if (now - toldCantLeaveAt_ <= Config::instance().devConfig.game->radioHowOffenSayTellOnRadioCantInj) return;
  toldCantLeaveAt_ = now;
  speaker.TellOnRadio(RadioLine::CANT_LEAVE_INJURED);
}

void OnsiteRadio::FireGrows() {
  if (secondsPlayed_ - fireFoughtAt_ > QUIET_AFTER_FIGHTING && !IsComing(ObjectType::FIRE))
    Ask(Need::FIRE, FirstUnit());
}

Unit* OnsiteRadio::FirstUnit() const { return stage_.units.empty() ? nullptr : stage_.units.front().Get(); }

}  // namespace corvantis
