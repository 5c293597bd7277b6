// Every change to the squads of the current level: who and what is in them, and who waits in the reserve.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "model/catalogue/objecttype.h"

namespace corvantis {

class Dispatcher;
class District;
class GearType;
class LevelData;
class PersonResource;
class Squad;
class TeamMember;
class VehicleInstance;

namespace LevelDataHelper {

// For whoever keeps the units on the map. The district may be null.
inline engine::Event<const std::shared_ptr<Squad>&, District*> SquadEntersMap;
inline engine::Event<const std::shared_ptr<Squad>&> SquadLeavesMap;

// What the editors work on.
inline std::weak_ptr<Squad> EmptySquad;  // just created, still without a vehicle
inline std::weak_ptr<Squad> SelectedSquad;
inline std::weak_ptr<TeamMember> SelectedMember;
// The next member that is assigned takes this one's seat.
void SelectSquad(const std::shared_ptr<Squad>& squad, const std::shared_ptr<TeamMember>& toReplace);
void ResetMemberToReplace();
void ResetEmptySquad(const std::shared_ptr<Squad>& squad, bool changeFilter);

// The lowest number that no squad has.
std::string GenerateSquadId(const LevelData& level);
std::shared_ptr<Squad> CreateSquad();
// Unless it has got a vehicle meanwhile.
void DeleteCreatedSquad();
// A complete one, with its vehicle, members and gear.
void AddSquad(std::shared_ptr<Squad> squad, District* district);
// Null where no vehicle of the type is unlocked.
std::shared_ptr<Squad> AddRandomSquad(ObjectType type);
void RenameSquad(const std::shared_ptr<Squad>& squad, std::string name);
// Its members and its vehicle go to the reserve.
void RemoveSquad(std::shared_ptr<Squad> squad, bool updateSquads);
void RemoveSquadFromUnitGroup(const Squad& squad);

// To the selected squad. True only for its first vehicle, not for a swap.
bool Assign(std::shared_ptr<VehicleInstance> vehicle, bool buy);
bool Assign(std::shared_ptr<TeamMember> member, bool buy, bool changeFilterToTeamMemberType);
// To the selected member, who is left without gear if none is bought and none is in store.
void Assign(const GearType& gear, bool buy);
// To the selected district.
void Assign(std::shared_ptr<Dispatcher> dispatcher, bool buy);
void Unassign(const std::shared_ptr<Squad>& squad, std::shared_ptr<TeamMember> member);
// Dismisses a team member; dispatchers stay.
void RemoveReservedMember(std::shared_ptr<PersonResource> person);

// Of the selected squad.
bool HasFreeSeats(int seats);
bool UnitIsFull();
void EmitMemberTypeError(const TeamMember& member);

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
