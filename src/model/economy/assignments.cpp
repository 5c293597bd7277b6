// The part of squads.h that works on what the editors have selected.
#include <algorithm>

#include "city/district.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "model/catalogue/vehicleinstance.h"
#include "model/catalogue/vehicletype.h"
#include "model/economy/shops.h"
#include "model/economy/squads.h"
#include "model/level/duty.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/level/levelevents.h"
#include "model/level/viewdata.h"
#include "model/stats/statistics.h"
#include "staff/dispatcher.h"
#include "staff/gear/geartype.h"
#include "staff/squad.h"
#include "staff/teammember.h"

namespace corvantis::LevelDataHelper {
namespace {

std::weak_ptr<TeamMember> memberToReplace;

void WarnOfMismatch(const std::shared_ptr<Squad>& squad, std::string_view key, ObjectType given, ObjectType wanted) {
  DisplayWarningMessage(squad, LXManager::GetFormat(key, TranslatedType(given), TranslatedType(wanted)), false);
}

void UpdateStaffLists() {
  UpdateTeamMemberShop(Level().buyableMembers);
  UpdateTeamMemberReserveContents();
}

std::shared_ptr<VehicleInstance> BuyAndCount(const VehicleInstance& offer) {
  Statistics& statistics = ActiveStatistics();
  statistics.SumBoughtUnits(offer.Type(), 1);
  statistics.SumBoughtUnits(offer.ofTypeId, 1);
  return Buy(offer);
}

void PutIn(const std::shared_ptr<Squad>& squad, VehicleInstance& vehicle) {
  vehicle.AssignSquad(squad);
  UpdateVehicleReserveContents();
  SquadUpdated(squad);
}

void SwapVehicle(const std::shared_ptr<Squad>& squad, VehicleInstance& vehicle) {
  std::shared_ptr(squad->vehicle)->AssignSquad(nullptr);
  UpdateVehicleReserveContents();
  while (std::ssize(squad->members) > std::max(vehicle.GetVehicleType()->teammembersSeats, 0)) {
    if (memberToReplace.lock() == squad->members.back()) ResetMemberToReplace();
    squad->members.back()->AssignSquad(nullptr);
    UpdateTeamMemberReserveContents();
  }
  PutIn(squad, vehicle);
  SquadLeavesMap(squad);
  SquadEntersMap(squad, nullptr);
}

void Seat(const std::shared_ptr<Squad>& squad, const std::shared_ptr<TeamMember>& member, bool changeFilter) {
  const auto replaced = memberToReplace.lock();
  if (replaced)
    member->ReplaceMember(*replaced);
  else
    member->AssignSquad(squad);
  UpdateStaffLists();
  SquadUpdated(squad);
  if (changeFilter || replaced) ViewData::ChangeFilter(false, member->type);
  if (replaced) memberToReplace = member;  // the player may go on trying others in this seat
}

}  // namespace

void SelectSquad(const std::shared_ptr<Squad>& squad, const std::shared_ptr<TeamMember>& toReplace) {
  SelectedSquad = squad;
  memberToReplace = toReplace;
}

void ResetMemberToReplace() { memberToReplace.reset(); }

bool HasFreeSeats(int seats) {
  const auto squad = SelectedSquad.lock();
  return squad && squad->MaxMemberCount() >= seats + std::ssize(squad->members);
}

bool UnitIsFull() { return !HasFreeSeats(1) && memberToReplace.expired(); }

void EmitMemberTypeError(const TeamMember& member) {
  if (const auto squad = SelectedSquad.lock())
    WarnOfMismatch(squad, "text.descriptions.Can't put a {0} team member in a {1} squad", member.type, squad->Type());
}

bool Assign(std::shared_ptr<VehicleInstance> vehicle, bool buy) {
  const auto squad = SelectedSquad.lock();
  if (!squad) {
    engine::LogWarning("Cannot assign vehicle if no squad is selected");
    return false;
  }
  engine::Log("Assign " + vehicle->ofTypeId + " to selected squad");
  if (squad->vehicle && !squad->members.empty() && squad->Type() != vehicle->Type()) {
    WarnOfMismatch(squad, "text.descriptions.Can't assign a {0} vehicle in a {1} squad", vehicle->Type(),
                   squad->Type());
    return false;
  }
  if (buy) vehicle = BuyAndCount(*vehicle);
  if (squad->vehicle) {
    SwapVehicle(squad, *vehicle);
    return false;
  }
  PutIn(squad, *vehicle);
  SquadEntersMap(squad, ViewData::SelectedDistrict());
  return true;
}

bool Assign(std::shared_ptr<TeamMember> member, bool buy, bool changeFilterToTeamMemberType) {
  const auto squad = SelectedSquad.lock();
  if (!member) {
    engine::LogError("Can't assign null member");
  } else if (!squad) {
    engine::LogWarning("Can't assign member " + member->OccupationName() + " if vehicle is not selected");
  } else if (member->type != squad->Type()) {
    EmitMemberTypeError(*member);
  } else if (UnitIsFull()) {
    DisplayWarningMessage(squad, LXManager::Get("text.descriptions.This squad is full"), false);
  } else {
    if (buy) Buy(member);
    Seat(squad, member, changeFilterToTeamMemberType);
    engine::Log("Teammember " + member->FullName() + " assigned to " + squad->Name);
    return true;
  }
  return false;
}

void Assign(const GearType& gear, bool buy) {
  const auto member = SelectedMember.lock();
  if (!member) return;
  if (member->type != gear.type)
    return WarnOfMismatch(member->assignedSquad.lock(),
                          "text.descriptions.Can't assign a {0} gear in a {1} team member", gear.type, member->type);
  const auto kit = buy ? Buy(gear) : FindUnassignedGear(gear);
  member->AssignGear(kit);
  GearAssigned(kit, member, SelectedSquad.lock(), true);
  UpdateGearTypes();
  engine::Log("Gear " + gear.id + " assigned to " + member->FullName());
}

void Assign(std::shared_ptr<Dispatcher> dispatcher, bool buy) {
  District* district = ViewData::SelectedDistrict();
  if (!district) return engine::LogError("No district selected to assign dispatcher!");
  if (buy) {
    ++ActiveStatistics().boughtDispatchers;
    Buy(dispatcher);
  }
  dispatcher->AssignToArea(*district);
  UpdateStaffLists();
  ResetMemberToReplace();
  DispatcherAssigned(district, dispatcher, true);
  engine::Log("Dispatcher " + dispatcher->FullName() + " assigned to " + district->DistrictName());
}

void Unassign(const std::shared_ptr<Squad>& squad, std::shared_ptr<TeamMember> member) {
  member->AssignSquad(nullptr);
  UpdateTeamMemberReserveContents();
  if (SelectedMember.lock() == member) SelectedMember.reset();
  if (memberToReplace.lock() == member) ResetMemberToReplace();
  SquadUpdated(squad);
  engine::Log("Teammember " + member->FullName() + " unassigned from " + (squad ? squad->Name : ""));
}

void RemoveReservedMember(std::shared_ptr<PersonResource> person) {
  const auto member = std::dynamic_pointer_cast<TeamMember>(person);
  if (!member) return;
  if (!member->assignedSquad.expired() || !std::erase(Level().members, member))
    return engine::LogWarning("Can't remove member, that isn't in reserve");
  member->AssignGear(nullptr);
  UpdateGearTypes();
  UpdateTeamMemberReserveContents();
}

}  // namespace corvantis::LevelDataHelper
