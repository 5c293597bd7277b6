/*
 * Keeps a squad's vehicle, members, passengers, water and home, and raises events when they
 * change. What it can do follows from the type of its vehicle: those methods ask GetVehicleType
 * and answer none, false or 0 without one. Passengers enter through AddPassenger, which checks
 * service and seats, and leave all at once. The home is stored in map coordinates and turned into
 * a scene position on demand, while the road nearest to it is derived from it.
 */
#include "staff/squad.h"

#include <algorithm>

#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "core/text/lxmanager.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"

namespace corvantis {
namespace {

// Counts from 0 to 10000 and starts again, so keys repeat after 10001 squads.
int NextSortingNumber() {
  constexpr int HIGHEST = 10000;
  static int next = 0;
  return std::exchange(next, (next + 1) % (HIGHEST + 1));
}

}  // namespace

void DeadMember::Describe(engine::Members<DeadMember>& m) {
  m("member", &DeadMember::member)("onsiteScene", &DeadMember::onsiteScene);
}

// The strings name the saved fields and needn't match the members, as with "WaterAmount" for
// waterAmount_. Passengers aren't among them, so a loaded squad has nobody aboard.
void Squad::Describe(engine::Members<Squad>& m) {
  m("isPatrollingOn", &Squad::isPatrollingOn)("autoPatrollingSet", &Squad::autoPatrollingSet);
  m("wasAddedToList", &Squad::wasAddedToList)("squadId", &Squad::squadId)("groupIds", &Squad::groupIds);
  m("assignedToPlace", &Squad::assignedToPlace)("IsKilled", &Squad::IsKilled);
  m("vehicle", &Squad::vehicle)("members", &Squad::members)("districtId", &Squad::districtId);
  m("WaterAmount", &Squad::waterAmount_)("Name", &Squad::Name);
  m("injuredMembers", &Squad::injuredMembers)("deadMembers", &Squad::deadMembers);
  m("usableByDispatcher", &Squad::usableByDispatcher_);
}

Squad::Squad(std::string id, bool reinforcement)
    : squadId(std::move(id)),
      reinforcements(reinforcement),
      voiceId(engine::RandomRange(1, 3)),
      fakeIDToSorting(NextSortingNumber()) {
  // Reads squadId because the parameter id was moved from above.
  if (reinforcement)
    Name = squadId;
  else
    SetName();
}

void Squad::SetName() { Name = LXManager::GetFormat("text.descriptions.SquadSpecial", squadId); }

const VehicleType* Squad::GetVehicleType() const { return vehicle ? vehicle->GetVehicleType().get() : nullptr; }

ObjectType Squad::Type() const {
  const VehicleType* type = GetVehicleType();
  return type ? type->type : ObjectType::NONE;
}

bool Squad::CanArrest() const { return Type() == ObjectType::POLICE || Type() == ObjectType::ARMY; }

int Squad::MaxMemberCount() const {
  const VehicleType* type = GetVehicleType();
  return type ? type->teammembersSeats : 0;
}

bool Squad::IsAbleToPatrol() const {
  const VehicleType* type = GetVehicleType();
  return type && type->deployInto == PoiType::NONE;
}

bool Squad::IsFlyingUnit() const {
  const VehicleType* type = GetVehicleType();
  return type && type->Flies();
}

std::shared_ptr<TeamMember> Squad::GetDriver() const {
  const VehicleType* type = GetVehicleType();
  // On an empty list the searches below would return the end, which mustn't be dereferenced.
  if (!type || members.empty()) return nullptr;
  // Of skills 0.3 and 0.8, allDrive picks 0.3, otherwise 0.8 is picked. On a tie the earlier seat
  // wins.
  return type->allDrive ? *std::ranges::min_element(members, {}, &TeamMember::drivingSkill)
                        : *std::ranges::max_element(members, {}, &TeamMember::drivingSkill);
}

bool Squad::HasMemberWhoCanBeAlone() const { return std::ranges::any_of(members, &TeamMember::canBeAlone); }

void Squad::RemoveTeamMember(const TeamMember& member) {
  // Compares addresses, and a member who isn't in the list raises no event. The list may hold the
  // last pointer to the member, so don't use the reference after this.
  if (std::erase_if(members, [&](const auto& seated) { return seated.get() == &member; })) OnTeamMemberRemoved();
}

void Squad::ClearInjuredDead() {
  injuredMembers.clear();
  deadMembers.clear();
}

void Squad::InvokeSquadKilled() {
  // Set first, so that listeners already see it.
  IsKilled = true;
  SquadKilled();
}

std::optional<engine::Vector3> Squad::AssignedToPlace(const CityArea& city) const {
  if (!assignedToPlace) return std::nullopt;
  const engine::Vector2 place = city.PosMapper().toWorldSpace(*assignedToPlace);
  // The second map axis becomes z; the height is always 0.
  return engine::Vector3{place.x, 0, place.y};
}

void Squad::AssignToPlace(engine::Vector3 position, const CityArea& city) {
  assignedToPlace = city.PosMapper().ToWorldSpace(position);
  AssignedToRoad = city.GetClosestRoad(position);
}

// The road isn't saved, so it has to be found again from the home, which is. Without a home it
// stays as it was.
void Squad::RecalculateAssignedRoad(const CityArea& city) {
  if (const auto home = AssignedToPlace(city)) AssignedToRoad = city.GetClosestRoad(*home);
}

std::optional<engine::Vector3> Squad::DispatcherAssignedToPlace(const CityArea& city) const {
  return dispatcherAssignedToPlace ? dispatcherAssignedToPlace : AssignedToPlace(city);
}

int Squad::FreeSeats() const {
  const VehicleType* type = GetVehicleType();
  // May be negative: one passenger and no vehicle give -1, which HasFreeSeats takes as none.
  return (type ? type->transportSeats : 0) - static_cast<int>(passengers_.size());
}

bool Squad::AddPassenger(Passenger passenger) {
  // The wrong service is a caller's mistake and is logged; a full vehicle is an ordinary refusal
  // without a log.
  if (!(passenger.isSuspect ? CanArrest() : Type() == ObjectType::MEDICAL)) {
    engine::LogError("Something went wrong in AddTransportedOnsiteItemObject");
    return false;
  }
  if (!HasFreeSeats()) return false;
  passengers_.push_back(std::move(passenger));
  OnTransportSeatChanged();
  return true;
}

void Squad::RemoveAllPassengers() {
  passengers_.clear();
  OnTransportSeatChanged();
}

std::vector<Passenger> Squad::DropOffTransported() {
  // The list is emptied before the events, so listeners see free seats and can't deliver the same
  // people twice.
  std::vector<Passenger> aboard = std::exchange(passengers_, {});
  if (!aboard.empty()) OnPassengersDelivered();
  OnTransportSeatChanged();
  return aboard;
}

float Squad::WaterCapacity() const {
  const VehicleType* type = GetVehicleType();
  return type ? type->waterCapacity : 0;
}

void Squad::SetStartingWater() {
  waterAmount_ = WaterCapacity();
  OnWaterAmountChanged();
}

void Squad::AddWater(float amount) {
  // With a capacity of 40, 30 + 20 ends at 40. An amount below 0 is made up first: -2 + 5 gives 3.
  waterAmount_ = std::min(waterAmount_ + amount, WaterCapacity());
  OnWaterAmountChanged();
}

void Squad::SubstractWater(float amount) {
  waterAmount_ -= amount;
  // Raised at exactly 0 too, and again at each further call while the tank stays empty.
  if (waterAmount_ <= 0) OnOutOfWater();
  OnWaterAmountChanged();
}

void Squad::SetUsableByDispatcher(bool usable) {
  usableByDispatcher_ = usable;
  OnUsableByDispatcherSet(usable);
}

}  // namespace corvantis
