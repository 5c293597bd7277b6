// Buying and selling in the current level. Nothing here checks the balance: callers ask CanBuy (account.h) first.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

namespace corvantis {

class District;
class GearInstance;
class GearType;
class PersonResource;
class PredefinedSquad;
class Squad;
class TeamMember;
class VehicleInstance;
enum class ObjectType;

// A recruit from the shop for a seat of a ready-made squad.
struct PredefinedSquadTeamMember {
  std::shared_ptr<TeamMember> teamMember;
  std::shared_ptr<GearType> gearType;
};

namespace LevelDataHelper {

void PopulateShops();
void PopulateTeamMemberShop();
void PopulateVehicleShop();

// Makes a new vehicle of the offer's type.
std::shared_ptr<VehicleInstance> Buy(const VehicleInstance& offer);
std::shared_ptr<GearInstance> Buy(const GearType& gear);
void Buy(std::shared_ptr<PersonResource> person);
// Vehicle, members and gear are paid one by one. The new squad stands in the district, or where its vehicle belongs.
std::shared_ptr<Squad> Buy(const PredefinedSquad& offer, const std::vector<PredefinedSquadTeamMember>& crew,
                           District* district = nullptr);

void Sell(std::shared_ptr<VehicleInstance> vehicle);
// False where the level has no such facility; otherwise the caller takes its object off the map.
bool SellFacility(std::string_view id, int price);
// Sells one kit of this type that nobody wears.
void Sell(const GearType& gear);

void UpdateGearTypes();
int UnassignedGearCount(const GearType& gear);
int EquippedGearCount(const GearType& gear);
// The first one that nobody wears, or null.
std::shared_ptr<GearInstance> FindUnassignedGear(const GearType& gear);
// In the order in which they first appear among the owned gear.
std::vector<std::shared_ptr<GearType>> GetAllGearTypes();
std::vector<std::shared_ptr<GearType>> GetReserveGearTypes();

// Since the last duty ended.
int GetBoughtUnitCount(ObjectType type);
int GetBoughtDispatcherCount();

}  // namespace LevelDataHelper
}  // namespace corvantis
