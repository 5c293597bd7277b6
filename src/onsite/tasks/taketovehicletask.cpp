#include "onsite/tasks/taketovehicletask.h"

#include <algorithm>

#include "incidents/live/elements/incidentonsiteitem.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"

namespace corvantis {

bool TakeToVehicleTask::IsSuspect() const { return item_.OnsiteType() == OnsiteItemType::SUSPECT_IN_CHAINS; }

bool TakeToVehicleTask::CheckExecutionConditions() {
  const Squad& squad = *member_.squadObject.squad;
  return BaseOnsiteTask::CheckExecutionConditions() && !item_.Done() && !item_.IsBlocked() &&
         (IsSuspect() ? squad.HasFreeSuspectSeats() : squad.HasFreeInjuredSeats());
}

void TakeToVehicleTask::Release() {
  if (item_.carriedBy == &member_) {
    item_.SetPosition(item_.Position());
    item_.carriedBy = nullptr;
  }
  BaseOnsiteTask::Release();
}

engine::Routine TakeToVehicleTask::Execute() {
  using enum OnsiteStatusType;
  SquadObject& vehicle = member_.squadObject;
  co_await member_.WalkTo(item_.Position() - OnsiteItemObject::TRANSPORTING_OFFSET, MOVING);
  item_.carriedBy = &member_;
  co_await member_.WalkTo(vehicle.Position(), IsSuspect() ? TRANSPORTING_SUSPECT : TRANSPORTING_INJURED);
  if (!Seat()) co_return;
  AskForTransport();
  if (IsSquadThrough() && stage_.CanInterruptScene(*vehicle.squad)) {
    vehicle.SquadMemberEnterCar(member_);
    vehicle.LeaveWithPassengers();
  }
  item_.SetDone(item_.OnsiteType() == OnsiteItemType::SUSPECT_IN_TRANSPORT ? "police vehicle" : "medical vehicle");
}

void TakeToVehicleTask::AskForTransport() {
  const auto noneHas = [&](bool (Squad::*seats)() const) {
    return std::ranges::none_of(stage_.squads, [=](const SquadObject* one) { return (*one->squad.*seats)(); });
  };
  if (OnsiteLogic::GetInjuredCount(stage_) == 0) return;
  if (noneHas(&Squad::HasFreeInjuredSeats)) stage_.radio.NotifyOnce(RadioLine::MED_TRANS_REQ, member_.squadObject.unit);
  if (OnsiteLogic::GetWorkableOnsiteItemsCount(stage_, OnsiteLogic::Is<OnsiteItemType::SUSPECT_IN_CHAINS>) &&
      noneHas(&Squad::HasFreeSuspectSeats))
    stage_.radio.NotifyOnce(RadioLine::POL_TRANS_REQ, member_.squadObject.unit);
}

bool TakeToVehicleTask::Seat() {
  const bool isSuspect = IsSuspect();
  if (!member_.squadObject.squad->AddPassenger({stage_.incidentScene, item_.onsiteItem, isSuspect})) return false;
  item_.onsiteItem->onsiteItemType =
      isSuspect ? OnsiteItemType::SUSPECT_IN_TRANSPORT : OnsiteItemType::INJURED_IN_TRANSPORT;
  return true;
}

// Nothing is left for its service, or only people for whom it has no seat.
bool TakeToVehicleTask::IsSquadThrough() const {
  using namespace OnsiteLogic;
  const Squad& squad = *member_.squadObject.squad;
  const bool arrests = squad.CanArrest();
  const int left = GetWorkableOnsiteItemsCount(stage_, arrests ? RequiresPolice : RequiresMedical);
  const int waiting = GetWorkableOnsiteItemsCount(
      stage_, arrests ? Is<OnsiteItemType::SUSPECT_IN_CHAINS> : Is<OnsiteItemType::INJURED_TO_HOSPITAL>);
  return left == 0 || (left == waiting && !squad.HasFreeSeats());
}

}  // namespace corvantis
