// What LevelDataHelper raises after it has changed the level. Lists are the level's own, not copies.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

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

inline engine::Event<int> DutyNumberChanged;
inline engine::Event<int> MoneyUpdated;               // the new balance
inline engine::Event<bool, int> CareerPointsUpdated;  // whether it is the campaign; the new total
inline engine::Event<float> ReputationChanged;        // by how much
inline engine::Event<const ReputationInfo&> ReputationChanged2;
inline engine::Event<const Statistics&> GeneralStatsListUpdate;        // summed over all duties
inline engine::Event<std::optional<int64_t>> IncidentStatsListUpdate;  // of a district, or of all

inline engine::Event<Many<Squad>, bool> SquadListUpdate;  // true: scroll down to a new one
inline engine::Event<One<Squad>> SquadUpdated, NewUnitCreated;
// True: the message stays until the squads are validated.
inline engine::Event<One<Squad>, const std::string&, bool> DisplayWarningMessage;
inline engine::Event<One<GearInstance>, One<TeamMember>, One<Squad>, bool> GearAssigned;
inline engine::Event<District*, One<Dispatcher>, bool> DispatcherAssigned;

inline engine::Event<> PredefinedSquadListUpdate;
inline engine::Event<const PredefinedSquad&> PredefinedSquadUpdated;
inline engine::Event<Many<PersonResource>> UpdateTeamMemberShop, UpdateTeamMemberReserve;
inline engine::Event<Many<TeamMember>> UpdateTeamMemberHospitalized;
inline engine::Event<Many<VehicleInstance>> UpdateVehicleShop, UpdateVehicleReserve;
inline engine::Event<const GearType&, int> GearUpdated;  // how many kits of it are in store
inline engine::Event<const std::string&> ItemBought;     // the id of a vehicle or gear type

inline engine::Event<Many<GenericObjective>> GameObjectivesChanged;
inline engine::Event<One<GenericObjective>> ObjectiveUpdated;
inline engine::Event<Many<MailInstance>> MailsUpdated;
inline engine::Event<CityArea&> CityAreaChanged;
inline engine::Event<One<WeatherForecast>> WeatherForecastChanged;
inline engine::Event<int> WeatherTimeChanged;  // the slot; raised with CoroutinedInvoke

// Calls handlers until so many real seconds of a frame are used, at least one, and the rest in the following frames.
// Those that leave meanwhile aren't called, nor those that come.
void CoroutinedInvoke(const engine::Event<int>& event, int data, float maxFrameTime);

// Logs an error for whoever still listens: nobody should once the menu is back.
void VerifyHandlers();

}  // namespace LevelDataHelper
}  // namespace corvantis
