#include "level/economy/shops.h"

#include <algorithm>

#include "catalogue/gear/geartype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/facilityinstance.h"
#include "core/collections/lists.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/mails.h"
#include "level/playthrough.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "mails/mails.h"
#include "staff/dispatcher.h"
#include "staff/gearinstance.h"
#include "staff/shoprefiller.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"

namespace corvantis::LevelDataHelper {
namespace {

// Types are compared by id, since the unlocked types of a loaded game are copies of the catalogue's.
auto IsKit(const GearType& gear, bool worn) {
  return [&gear, worn](const auto& kit) { return kit->ofTypeId == gear.id && kit->assignedTo.expired() != worn; };
}

bool IsEmployed(const std::shared_ptr<PersonResource>& person, const auto&... staff) {
  return ((std::find(staff.begin(), staff.end(), person) != staff.end()) || ...);
}

// The recruit is hired without the kit it has in the shop, and so for less.
void HireAndEquip(const PredefinedSquadTeamMember& recruit, const std::shared_ptr<Squad>& squad) {
  const auto ownKit = recruit.teamMember->equippedGear;
  recruit.teamMember->AssignGear(nullptr);
  if (!Assign(recruit.teamMember, squad, true)) return recruit.teamMember->AssignGear(ownKit);
  if (recruit.gearType) Assign(*recruit.gearType, recruit.teamMember, true);
}

}  // namespace

void PopulateShops() {
  PopulateTeamMemberShop();
  PopulateVehicleShop();
  PredefinedSquadListUpdate();
}

void PopulateTeamMemberShop() {
  LevelData& level = Level();
  const auto& city = Playthrough::current->cityArea;
  RefillStaffShop(level.buyableMembers, *level.progressData, city ? city->CareerPoints() : 0);
  UpdateTeamMemberShop(level.buyableMembers);
  UpdateTeamMemberReserveContents();
}

void PopulateVehicleShop() {
  UpdateVehicleShop(Level().progressData->unlockedVehicles);
  UpdateVehicleReserveContents();
}

std::shared_ptr<VehicleInstance> Buy(const VehicleInstance& offer) {
  auto vehicle = std::make_shared<VehicleInstance>(offer.ofTypeId);
  SubtractMoney(vehicle->GetVehicleType()->price);
  ItemBought(vehicle->ofTypeId);
  vehicle->boughtOnDutyNumber = Level().dutyNumber;
  return Level().vehicles.emplace_back(std::move(vehicle));
}

std::shared_ptr<GearInstance> Buy(const GearType& gear) {
  SubtractMoney(gear.price);
  ItemBought(gear.id);
  engine::Log("Bought new gear " + gear.id);
  return Level().gears.emplace_back(std::make_shared<GearInstance>(gear.id));
}

void Buy(std::shared_ptr<PersonResource> person) {
  LevelData& level = Level();
  if (IsEmployed(person, level.members, level.injuredMembers, level.dispatchers)) return;
  std::erase(level.buyableMembers, person);
  SubtractMoney(person->price);
  if (const auto member = std::dynamic_pointer_cast<TeamMember>(person)) {
    level.members.push_back(member);
    if (member->equippedGear) level.gears.push_back(member->equippedGear);
    if (member->isHuman) AddMail(Mails::Hired(*member, level));
  } else if (const auto dispatcher = std::dynamic_pointer_cast<Dispatcher>(person)) {
    level.dispatchers.push_back(dispatcher);
  }
  PredefinedSquadListUpdate();
  engine::Log("Bought new temmember " + person->FullName() + " (" + person->OccupationName() + ")");
}

std::shared_ptr<Squad> Buy(const PredefinedSquad& offer, const std::vector<PredefinedSquadTeamMember>& crew,
                           District* district) {
  const auto recruits = crew;  // the view that lists them lists others as soon as one is hired
  const auto squad = CreateSquad();
  Assign(std::make_shared<VehicleInstance>(offer.vehicleType), squad, true, district);
  for (const PredefinedSquadTeamMember& recruit : recruits) HireAndEquip(recruit, squad);
  SquadUpdated(squad);
  SquadListUpdate(Level().squads, true);
  PredefinedSquadUpdated(offer);
  PredefinedSquadListUpdate();
  engine::Log("Bought predefined squad " + offer.id);
  return squad;
}

void Sell(std::shared_ptr<VehicleInstance> vehicle) {
  if (!vehicle->assignedSquad.expired() || !std::erase(Level().vehicles, vehicle)) return;
  Refund(vehicle->GetVehicleType()->price);
  UpdateVehicleReserveContents();
  engine::Log("Sold vehicle " + vehicle->ofTypeId);
}

bool SellFacility(std::string_view id, int price) {
  auto& facilities = Level().FacilityInstances;
  const auto sold = std::ranges::find(facilities, id, &FacilityInstance::Id);
  if (sold == facilities.end()) return false;
  facilities.erase(sold);
  Refund(price);
  return true;
}

void Sell(const GearType& gear) {
  if (!std::erase(Level().gears, FindUnassignedGear(gear))) return;
  Refund(gear.price);
  UpdateGearTypes();
  engine::Log("Sold gear " + gear.id);
}

void UpdateGearTypes() {
  for (const auto& gear : GetAllGearTypes()) GearUpdated(*gear, UnassignedGearCount(*gear));
}

int UnassignedGearCount(const GearType& gear) { return std::ranges::count_if(Level().gears, IsKit(gear, false)); }
int EquippedGearCount(const GearType& gear) { return std::ranges::count_if(Level().gears, IsKit(gear, true)); }

std::shared_ptr<GearInstance> FindUnassignedGear(const GearType& gear) {
  const auto found = std::ranges::find_if(Level().gears, IsKit(gear, false));
  return found != Level().gears.end() ? *found : nullptr;
}

std::vector<std::shared_ptr<GearType>> GetAllGearTypes() {
  std::vector<std::shared_ptr<GearType>> types;
  for (const auto& kit : Level().gears)
    if (const auto& type = kit->GetGearType()) AddDistinct(types, type);
  return types;
}

std::vector<std::shared_ptr<GearType>> GetReserveGearTypes() {
  auto types = GetAllGearTypes();
  std::erase_if(types, [](const auto& type) { return !FindUnassignedGear(*type); });
  return types;
}

int GetBoughtUnitCount(ObjectType type) { return ActiveStatistics().GetBoughtUnitsOfTypeCount(type); }
int GetBoughtDispatcherCount() { return ActiveStatistics().boughtDispatchers; }

}  // namespace corvantis::LevelDataHelper
