// What LevelDataHelper raises after it has changed the level. Lists are the level's own, not copies.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/update/gameevent.h"
#include "engine/base/event.h"

namespace corvantis {

class CityArea;
class Dispatcher;
class District;
class GearInstance;
class GearType;
class GenericObjective;
class MailInstance;
class PersonResource;
class PredefinedSquad;
class Squad;
class Statistics;
class TeamMember;
class VehicleInstance;
class WeatherForecast;
struct ReputationInfo;

namespace LevelDataHelper {

template <class T>
using One = const std::shared_ptr<T>&;
template <class T>
using Many = const std::vector<std::shared_ptr<T>>&;

inline GameEvent<int> DutyNumberChanged{"DutyNumberChanged"};
inline GameEvent<int> MoneyUpdated{"MoneyUpdated"};                      // the new balance
inline GameEvent<bool, int> CareerPointsUpdated{"CareerPointsUpdated"};  // whether it is the campaign; the new total
inline GameEvent<float> ReputationChanged{"ReputationChanged"};          // by how much
inline GameEvent<const ReputationInfo&> ReputationChanged2{"ReputationChanged2"};
inline GameEvent<const Statistics&> GeneralStatsListUpdate{"GeneralStatsListUpdate"};  // summed over all duties
inline GameEvent<std::optional<int64_t>> IncidentStatsListUpdate{
    "IncidentStatsListUpdate"};  // of a district, or of all

inline GameEvent<Many<Squad>, bool> SquadListUpdate{"SquadListUpdate"};  // true: scroll down to a new one
inline GameEvent<One<Squad>> SquadUpdated{"SquadUpdated"};
inline engine::Event<One<Squad>> NewUnitCreated;
// True: the message stays until the squads are validated.
inline GameEvent<One<Squad>, const std::string&, bool> DisplayWarningMessage{"DisplayWarningMessage"};
inline GameEvent<One<GearInstance>, One<TeamMember>, One<Squad>, bool> GearAssigned{"GearAssigned"};
inline GameEvent<District*, One<Dispatcher>, bool> DispatcherAssigned{"DispatcherAssigned"};

inline GameEvent<> PredefinedSquadListUpdate{"PredefinedSquadListUpdate"};
inline GameEvent<const PredefinedSquad&> PredefinedSquadUpdated{"PredefinedSquadUpdated"};
inline GameEvent<Many<PersonResource>> UpdateTeamMemberShop{"UpdateTeamMemberShop"},
    UpdateTeamMemberReserve{"UpdateTeamMemberReserve"};
inline GameEvent<Many<TeamMember>> UpdateTeamMemberHospitalized{"UpdateTeamMemberHospitalized"};
inline GameEvent<Many<VehicleInstance>> UpdateVehicleShop{"UpdateVehicleShop"},
    UpdateVehicleReserve{"UpdateVehicleReserve"};
inline GameEvent<const GearType&, int> GearUpdated{"GearUpdated"};  // how many kits of it are in store
inline engine::Event<const std::string&> ItemBought;                // the id of a vehicle or gear type

inline GameEvent<Many<GenericObjective>> GameObjectivesChanged{"GameObjectivesChanged"};
inline GameEvent<One<GenericObjective>> ObjectiveUpdated{"ObjectiveUpdated"};
inline GameEvent<Many<MailInstance>> MailsUpdated{"MailsUpdated"};
inline GameEvent<CityArea&> CityAreaChanged{"CityAreaChanged"};
inline GameEvent<One<WeatherForecast>> WeatherForecastChanged{"WeatherForecastChanged"};
inline GameEvent<int> WeatherTimeChanged{"WeatherTimeChanged"};  // the slot; raised with CoroutinedInvoke

// Calls handlers until so many real seconds of a frame are used, at least one, and the rest in the following frames.
// Those that leave meanwhile aren't called, nor those that come.
void CoroutinedInvoke(const engine::Event<int>& event, int data, float maxFrameTime);

}  // namespace LevelDataHelper
}  // namespace corvantis
