#include "onsite/tasks/findworktask.h"

#include <algorithm>

#include "core/update/waitbygameplaytime.h"
#include "incidents/live/elements/incidentwork.h"
#include "onsite/items/injuredobject.h"
#include "onsite/onsitescene.h"
#include "onsite/people/suspectobject.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/priorities.h"
#include "onsite/stage/squadobject.h"
#include "onsite/tasks/dealwithsuspecttask.h"
#include "onsite/tasks/extinguishfiretask.h"
#include "onsite/tasks/helpinjuredtask.h"
#include "onsite/tasks/taketovehicletask.h"
#include "onsite/tasks/worktask.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float BLOCKED_WAIT = 5;  // game seconds

std::shared_ptr<BaseOnsiteTask> TaskFor(TeamMemberObject& member, OnsiteItemObject& item) {
  if (item.OnsiteType() == OnsiteItemType::SUSPECT_IN_CHAINS ||
      item.OnsiteType() == OnsiteItemType::INJURED_TO_HOSPITAL)
    return std::make_shared<TakeToVehicleTask>(member, item);
  if (auto* suspect = dynamic_cast<SuspectObject*>(&item))
    return std::make_shared<DealWithSuspectTask>(member, *suspect);
  if (auto* injured = dynamic_cast<InjuredObject*>(&item)) return std::make_shared<HelpInjuredTask>(member, *injured);
  if (auto* fire = dynamic_cast<IncidentFireWork*>(item.work))
    return std::make_shared<ExtinguishFireTask>(member, item, *fire);
  return std::make_shared<WorkTask>(member, item);
}

// Sends the weakest worker away from an item that is full. Only somebody clearly better is ever offered such an item.
void MakeRoomAt(OnsiteItemObject& item) {
  if (std::ssize(item.WorkingMembers()) < Priorities::WorkLimit(item.OnsiteType())) return;
  const auto rate = [&](const TeamMemberObject* worker) { return worker->member->GetWorkReduction(item.OnsiteType()); };
  std::ranges::min(item.WorkingMembers(), {}, rate)->FindWork();
}

}  // namespace

engine::Routine FindWorkTask::Execute() {
  member_.status = OnsiteStatusType::THINKING;
  if (member_.squadObject.GetPhase() == SquadObject::Phase::WAITING_TO_LEAVE) {
    co_await GoBackToVehicle();
  } else if (OnsiteItemObject* item = GetMaxPriorityObject(true)) {
    // With his car full he leaves the prisoner to others, and makes room for another car.
    const bool hasSeat = member_.squadObject.squad->HasFreeSuspectSeats();
    if (item->OnsiteType() == OnsiteItemType::SUSPECT_IN_CHAINS && !hasSeat)
      co_await GoBackToVehicle();
    else
      Claim(*item);
  } else if (OnsiteItemObject* blocked = GetMaxPriorityObject(false)) {
    if (blocked->SetBlockingObject()) co_return;
    member_.onsiteScene.radio.CheckMissingServices(member_.squadObject.unit);
    co_await WaitByGameplayTime(BLOCKED_WAIT);
  } else {
    co_await GoBackToVehicle();
  }
}

OnsiteItemObject* FindWorkTask::GetMaxPriorityObject(bool onlyCurrentItems) const {
  return Priorities::GetMaxPriorityObject({*member_.member, member_.squadObject, &member_}, onlyCurrentItems);
}

void FindWorkTask::Claim(OnsiteItemObject& item) {
  MakeRoomAt(item);
  member_.SetWorkingOn(&item);
  const auto task = TaskFor(member_, item);
  task->ComputedPriority = item.tempPriority;
  member_.Tasks().EnqueueTask(task);
}

engine::Routine FindWorkTask::GoBackToVehicle() {
  SquadObject& vehicle = member_.squadObject;
  co_await member_.WalkTo(vehicle.TeamMemberCarPos(*member_.member), OnsiteStatusType::RETURNING);
  vehicle.SquadMemberEnterCar(member_);
  const bool isFull = !vehicle.squad->Passengers().empty() && !vehicle.squad->HasFreeSeats();
  if (isFull && vehicle.spawnedTeamMembers.empty()) vehicle.LeaveWithPassengers();
}

}  // namespace corvantis
