// Every change to the squads of the current level: who and what is in them, and who waits in the reserve.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/update/gameevent.h"

namespace corvantis {

class Dispatcher;
class District;
class GearType;
class LevelData;
class PersonResource;
class Squad;
class TeamMember;
class VehicleInstance;
enum class ObjectType;

namespace LevelDataHelper {

// For whoever keeps the units on the map. The district may be null.
inline GameEvent<const std::shared_ptr<Squad>&, District*> SquadEntersMap{"SquadEntersMap"};
inline GameEvent<const std::shared_ptr<Squad>&> SquadLeavesMap{"SquadLeavesMap"};

// The lowest number that no squad has.
std::string GenerateSquadId(const LevelData& level);
std::shared_ptr<Squad> CreateSquad();
// The one that was created last and has no vehicle yet, or null.
std::shared_ptr<Squad> EmptySquad();
void DeleteCreatedSquad();  // while it is empty
// Adds a complete squad, with its vehicle, members and gear. It costs nothing.
void AddSquad(std::shared_ptr<Squad> squad, District* district);
// Null where no vehicle of the type is unlocked.
std::shared_ptr<Squad> AddRandomSquad(ObjectType type);
void RenameSquad(const std::shared_ptr<Squad>& squad, std::string name);
// Its members and its vehicle go to the reserve.
void RemoveSquad(std::shared_ptr<Squad> squad, bool updateSquads);
void RemoveSquadFromUnitGroup(const Squad& squad);

// What isn't bought comes from the reserve.
// A squad's first vehicle puts the squad on the map, in the district if there is one. True only for that, not for a
// swap.
bool Assign(std::shared_ptr<VehicleInstance> vehicle, const std::shared_ptr<Squad>& squad, bool buy,
            District* district = nullptr);
// The member takes a free seat, or that of memberToReplace.
bool Assign(const std::shared_ptr<TeamMember>& member, const std::shared_ptr<Squad>& squad, bool buy,
            const std::shared_ptr<TeamMember>& memberToReplace = nullptr);
// The member is left without gear if none is bought and none is in store.
void Assign(const GearType& gear, const std::shared_ptr<TeamMember>& member, bool buy);
void Assign(const std::shared_ptr<Dispatcher>& dispatcher, District& district, bool buy);
void Unassign(const std::shared_ptr<Squad>& squad, std::shared_ptr<TeamMember> member);
// Dismisses a team member; dispatchers stay.
void RemoveReservedMember(std::shared_ptr<PersonResource> person);

bool PoliceHasGuns();
// Whether a duty may start; warns of each squad that isn't ready.
bool ValidateSquads();
// Drops the squads and vehicles whose type the catalogue no longer knows.
void ValidateSavedSquads();

// These tell the views again.
void UpdateSquadList();
void UpdateTeamMemberReserveContents();
void UpdateVehicleReserveContents();
void UpdateGameData();  // all of them, after ValidateSavedSquads

}  // namespace LevelDataHelper
}  // namespace corvantis
