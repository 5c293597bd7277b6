#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/update/gameevent.h"
#include "engine/base/routine.h"

namespace corvantis {

class CityArea;
struct DistrictsData;
class LevelData;

namespace LevelDataHelper {

// Completes the level that a scenario brings, and returns it.
std::shared_ptr<LevelData> ScenarioLevelData(std::shared_ptr<DistrictsData> districtsData,
                                             std::shared_ptr<LevelData> loadedData);
// Once the level's city is built.
void FinishLoadingCityData(CityArea& selectedCityArea);

// What the filters offer: "None", then the names of the city's districts.
std::vector<std::string> Districts();

// For the management screen: the district to show, or none for all, and whether its selector stays as it is.
inline GameEvent<std::optional<int64_t>, bool> IncidentStatsRequested{"IncidentStatsRequested"};
void ShowAllIncidents();
void ShowIncidentsPerDistrict(int64_t id, bool withoutSelectingDistrict);

// Asks the web service for a city's districts and makes them the level's neighbours; where that fails it keeps those
// it has.
engine::Routine GetDistrictsData(int64_t osmId, std::weak_ptr<LevelData> level);
// It runs on through a change of scenes, and stops the query before it.
void RunQuery(engine::Routine query);
// True from the first query on, also after its end.
bool GetDistrictsDataCorutineIsActive();

}  // namespace LevelDataHelper
}  // namespace corvantis
