// The part of squads.h that gives vehicles, people and gear their places.
#include <algorithm>

#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "city/district.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "level/duty.h"
#include "level/economy/shops.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/stats/statistics.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"

namespace corvantis::LevelDataHelper {
namespace {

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
    squad->members.back()->AssignSquad(nullptr);
    UpdateTeamMemberReserveContents();
  }
  PutIn(squad, vehicle);
  SquadLeavesMap(squad);
  SquadEntersMap(squad, nullptr);
}

bool UnitIsFull(const Squad& squad) { return std::ssize(squad.members) >= squad.MaxMemberCount(); }

}  // namespace

bool Assign(std::shared_ptr<VehicleInstance> vehicle, const std::shared_ptr<Squad>& squad, bool buy,
            District* district) {
  engine::Log("Assign " + vehicle->ofTypeId + " to " + squad->Name);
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
  SquadEntersMap(squad, district);
  return true;
}

bool Assign(const std::shared_ptr<TeamMember>& member, const std::shared_ptr<Squad>& squad, bool buy,
            const std::shared_ptr<TeamMember>& memberToReplace) {
  if (member->type != squad->Type()) {
    WarnOfMismatch(squad, "text.descriptions.Can't put a {0} team member in a {1} squad", member->type, squad->Type());
    return false;
  }
  if (!memberToReplace && UnitIsFull(*squad)) {
    DisplayWarningMessage(squad, LXManager::Get("text.descriptions.This squad is full"), false);
    return false;
  }
  if (buy) Buy(member);
  if (memberToReplace)
    member->ReplaceMember(*memberToReplace);
  else
    member->AssignSquad(squad);
  UpdateStaffLists();
  SquadUpdated(squad);
  engine::Log("Teammember " + member->FullName() + " assigned to " + squad->Name);
  return true;
}

void Assign(const GearType& gear, const std::shared_ptr<TeamMember>& member, bool buy) {
  const auto squad = member->assignedSquad.lock();
  if (member->type != gear.type)
    return WarnOfMismatch(squad, "text.descriptions.Can't assign a {0} gear in a {1} team member", gear.type,
                          member->type);
  const auto kit = buy ? Buy(gear) : FindUnassignedGear(gear);
  member->AssignGear(kit);
  GearAssigned(kit, member, squad, true);
  UpdateGearTypes();
  engine::Log("Gear " + gear.id + " assigned to " + member->FullName());
}

void Assign(const std::shared_ptr<Dispatcher>& dispatcher, District& district, bool buy) {
  if (buy) {
    ++ActiveStatistics().boughtDispatchers;
    Buy(dispatcher);
  }
  dispatcher->AssignToArea(district);
  UpdateStaffLists();
  DispatcherAssigned(&district, dispatcher, true);
  engine::Log("Dispatcher " + dispatcher->FullName() + " assigned to " + district.DistrictName());
}

void Unassign(const std::shared_ptr<Squad>& squad, std::shared_ptr<TeamMember> member) {
  member->AssignSquad(nullptr);
  UpdateTeamMemberReserveContents();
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
