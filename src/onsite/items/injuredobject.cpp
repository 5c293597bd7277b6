#include "onsite/items/injuredobject.h"

#include <algorithm>

#include "config/config.h"
#include "config/gameconfig.h"
#include "engine/base/clock.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "level/economy/hospital.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

OnsiteItemType ConditionOf(const IncidentInjured& injured) {
  using enum OnsiteItemType;
  return injured.hpchange != 0 ? INJURED_UNSTABLE : injured.needsHospital ? INJURED_HEAVY : INJURED;
}

}  // namespace

InjuredObject::InjuredObject(OnsiteScene& stage, std::shared_ptr<IncidentInjured> data)
    : OnsiteItemObject(stage, data), injured(*data), hurtAt(engine::TheClock().Time()) {
  injured.onsiteItemType = ConditionOf(injured);
  injured.injuryWorkAmount = Config::instance().devConfig.game->injuryBaseWorkAmount * ((100 - injured.hp) / 100 + 1);
}

float InjuredObject::HealthLoss() const {
  float relief = 0;
  for (const TeamMemberObject* helper : WorkingMembers())
    relief = std::max(relief, helper->member->GetWorkReduction(OnsiteItemType::DYING));
  return std::max(0.f, std::abs(injured.hpchange) - relief);
}

void InjuredObject::Advance(float gameSeconds) {
  // Until the first crew has parked, the call may still make it better or worse.
  if (onsiteScene.incidentScene->allSquadsWhichVisitedOnSite.empty()) injured.onsiteItemType = ConditionOf(injured);
  if (injured.survives) injured.hp = std::max(injured.hp, 1.f);
  if (injured.hp <= 0) return Die();
  injured.hp -= HealthLoss() * gameSeconds;
}

void InjuredObject::Die() {
  IncidentScene& scene = *onsiteScene.incidentScene;
  injured.isActive = false;
  gone = true;
  onsiteWork.reset();
  LeaveBody();
  scene.DiedOnsite(injured);
  if (injured.teamMember)
    LevelDataHelper::TeamMemberDied(injured.teamMember, injured.squad.lock().get(), onsiteScene.number);
  Died(injured);
  onsiteScene.ItemsChanged();
}

void InjuredObject::LeaveBody() {
  const auto dead = std::make_shared<IncidentDead>();
  dead->id = injured.id + "_dead";
  dead->blockedBy = injured.blockedBy;
  dead->personDetails = injured.personDetails;
  onsiteScene.lastDeadMan = dead;
  onsiteScene.incidentScene->AddItem(dead);
  onsiteScene.Make(dead, Position());
  onsiteScene.UpdateHint();
}

}  // namespace corvantis
