// The squads of a stage.
#include <algorithm>

#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "level/stats/achievementsgranter.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/priorities.h"
#include "onsite/stage/escape.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// It can do nothing more for those who are only to be taken to hospital, and comes back for them.
bool IsFullWhileOthersWait(const OnsiteScene& stage, const Squad& squad) {
  using namespace OnsiteLogic;
  return squad.HasInjuredInVehicle() && !squad.HasFreeSeats() &&
         GetInjuredCount(stage) == GetWorkableOnsiteItemsCount(stage, Is<OnsiteItemType::INJURED_TO_HOSPITAL>);
}

}  // namespace

SquadObject* OnsiteScene::SquadEnter(std::shared_ptr<Squad> squad, Unit& unit) {
  // Those who are still driving in look round once they have parked, and call for nobody who has come with them.
  if (itemsChanged_ || units.empty()) Settle();
  if (ended_) return nullptr;
  ShowItemsInHints();
  if (unit.atOnsite == this) return nullptr;
  sceneMarker->PlayerReacted(HasWorkFor(*squad));
  SquadObject* vehicle = FindSquadMade(*squad);
  if (!vehicle) {
    const auto made = std::make_shared<SquadObject>(*this, squad);
    engine::World::Current().Create(squad->squadId, &Object()).Add(made);
    vehicle = squadsMade.emplace_back(made.get());
  }
  vehicle->Enter(unit);
  incidentScene->AddAarFormat("aar_squad_arrive_onsite", squad->Name);
  NotifyAchievements(*squad);
  return vehicle;
}

void OnsiteScene::NotifyAchievements(const Squad& entering) const {
  AchievementsGranter::Onsite state{notifiedUnderFire, {}, {}};
  for (const OnsiteItemObject* item : onsiteItems) state.items.push_back(item->OnsiteType());
  for (const SquadObject* vehicle : squadsMade)
    if (vehicle->Active()) state.squads.push_back(vehicle->squad.get());
  AchievementsGranter::NotifySquadEnterIncident(entering, state);
}

SquadObject* OnsiteScene::FindSquadMade(const Squad& squad) const {
  const auto found =
      std::ranges::find_if(squadsMade, [&](const SquadObject* one) { return one->squad.get() == &squad; });
  return found == squadsMade.end() ? nullptr : *found;
}

SquadObject* OnsiteScene::FindSquad(const Squad& squad) const {
  SquadObject* vehicle = FindSquadMade(squad);
  return std::ranges::count(squads, vehicle) ? vehicle : nullptr;
}

bool OnsiteScene::HasWorkFor(const Squad& squad) const {
  return IsScenario() || std::ranges::any_of(onsiteItems, [&](const OnsiteItemObject* item) {
           return Priorities::CouldDealWith(squad, *item);
         });
}

bool OnsiteScene::HasSquadOf(ObjectType service) const {
  return std::ranges::any_of(squads, [&](const SquadObject* vehicle) { return vehicle->squad->Type() == service; });
}

SceneType OnsiteScene::PoliceFireMedicNeed() const {
  SceneType missing = SceneType::UNKNOWN;
  for (ObjectType service : {ObjectType::POLICE, ObjectType::MEDICAL, ObjectType::FIRE}) {
    const SceneType need = GetMatchingSceneType(service);
    if (HasAll(sceneMarker->sceneType, need) && !HasSquadOf(service)) missing = missing | need;
  }
  return missing;
}

void OnsiteScene::SquadLeave(const Squad& squad, LeaveAction leaveAction,
                             std::optional<engine::Vector3> leavePosition) {
  if (SquadObject* vehicle = FindSquad(squad)) vehicle->Leave(std::move(leaveAction), leavePosition);
}

bool OnsiteScene::SquadStay(const Squad& squad) {
  SquadObject* vehicle = FindSquad(squad);
  if (vehicle && vehicle->GetPhase() == SquadObject::Phase::LEAVING) return false;
  if (vehicle) vehicle->Stay();
  return true;
}

bool OnsiteScene::CanInterruptScene(const Squad& squad) const {
  const SquadObject* vehicle = FindSquadMade(squad);
  return !vehicle || !vehicle->Active() || (vehicle->TakesLeaveOrders() && !MustStayWithInjured(squad));
}

bool OnsiteScene::MustStayWithInjured(const Squad& squad) const {
  if (OnsiteLogic::GetInjuredCount(*this) == 0 || incidentScene->searchArea > 0) return false;
  if (GameManager::instance->CrewsWaitForEachOther()) return false;
  return !IsFullWhileOthersWait(*this, squad) && std::ranges::none_of(squads, [&](const SquadObject* other) {
    return other->squad.get() != &squad && other->GetPhase() != SquadObject::Phase::LEAVING;
  });
}

bool OnsiteScene::CanLeaveScene(const Squad& squad) {
  const SquadObject* vehicle = FindSquad(squad);
  return !vehicle || (vehicle->spawnedTeamMembers.empty() && CanInterruptScene(squad));
}

void OnsiteScene::SquadKilled(Squad& squad) {
  SquadObject* vehicle = FindSquad(squad);
  if (!vehicle) return;
  vehicle->Remove();
  squad.InvokeSquadKilled();
  squad.RemoveAllPassengers();
  incidentScene->AddAarFormat("aar_onsite_lost_fight", squad.Name, sceneMarker->ReportTitle());
  TryRunAwayWithSuspects(*this);
}

void OnsiteScene::RemoveSquad(const Squad& squad) {
  if (SquadObject* vehicle = FindSquadMade(squad)) vehicle->Remove();
}

void OnsiteScene::ReFindWorkTasks() {
  for (TeamMemberObject* member : teamMembers) member->FindWork();
}

}  // namespace corvantis
