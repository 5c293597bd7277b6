#include "onsite/tasks/squadtasks.h"

#include <algorithm>
#include <ranges>

#include "core/update/waitbygameplaytime.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/priorities.h"
#include "onsite/stage/squadobject.h"
#include "staff/occupation.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float CHECK_INTERVAL = 10;  // game seconds

bool IsPoliceOutside(const OnsiteScene& stage) {
  return std::ranges::any_of(stage.teamMembers, [](const TeamMemberObject* one) {
    return one->member->GetOccupation().service == ObjectType::POLICE;
  });
}

}  // namespace

engine::Routine CheckForNewTasks::Execute() {
  while (!squad_.HasOrderWaiting() || !squad_.onsiteScene.CanInterruptScene(*squad_.squad)) {
    if (!squad_.listTeamMember.empty()) DoCheckForNewTasks();
    squad_.doingNothing = squad_.spawnedTeamMembers.empty();
    co_await WaitByGameplayTime(CHECK_INTERVAL);
  }
  squad_.Leave(nullptr);
}

void CheckForNewTasks::DoCheckForNewTasks() {
  OnsiteRadio& radio = squad_.onsiteScene.radio;
  const auto inside = squad_.listTeamMember;
  for (const auto& member : std::views::reverse(inside)) {
    if (IsStillThreatened(*member))
      radio.NotifyOnce(RadioLine::POLICE_REQ, squad_.unit);
    else if (Priorities::GetMaxPriorityObject({*member, squad_}, false))
      squad_.LetOut(member);
    else
      radio.CheckMissingServices(squad_.unit);
  }
  if (squad_.spawnedTeamMembers.empty()) TryToLeaveWithSuspectsOrInjured();
}

bool CheckForNewTasks::IsStillThreatened(const TeamMember& member) {
  const auto threat = squad_.threatenBy.find(&member);
  if (threat == squad_.threatenBy.end()) return false;
  const OnsiteItemObject& suspect = *threat->second;
  const bool unguarded = suspect.OnsiteType() == OnsiteItemType::SUSPECT && !IsPoliceOutside(squad_.onsiteScene);
  if (suspect.IsWorkable() && (unguarded || suspect.OnsiteType() == OnsiteItemType::SUSPECT_FIGHTING)) return true;
  squad_.threatenBy.erase(threat);
  return false;
}

void CheckForNewTasks::TryToLeaveWithSuspectsOrInjured() {
  OnsiteScene& stage = squad_.onsiteScene;
  if (!stage.IsSearchScene() && !squad_.squad->Passengers().empty() && stage.CanInterruptScene(*squad_.squad))
    squad_.LeaveWithPassengers();
}

engine::Routine WaitToLeaveTask::Execute() {
  OnsiteScene& stage = squad_.onsiteScene;
  for (bool told = false; !stage.CanLeaveScene(*squad_.squad); co_await engine::NextFrame()) {
    if (!squad_.WantsToLeave() || !squad_.TakesLeaveOrders()) continue;
    if (!std::exchange(told, true)) stage.radio.TellCantLeaveInjured(*squad_.unit);
    // Medics alone with a patient go back to work: nobody else would be sent, and he would die beside them.
    if (squad_.squad->Type() == ObjectType::MEDICAL) co_return squad_.WorkOn();
  }
  squad_.Leave(nullptr);
}

}  // namespace corvantis
