/*
 * Answers questions about the played city by passing them to its districts and to the spawn
 * points. A position or id first picks a district, whose store of places then does the search;
 * random picks choose among the districts that have the type. The searches by road are coroutines
 * that write their answer into a FoundPosition. Stations can sit in any district's store or in the
 * spawn points, and Stores() gathers these for events, listing and removal.
 */
#include "city/cityarea.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <unordered_map>

#include "calendar/weatherforecastgenerator.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "city/poi/spawnedpois.h"
#include "city/spawnpoints.h"
#include "core/collections/random.h"
#include "core/math/vectors.h"
#include "engine/base/log.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "map/data/osmpoi.h"
#include "map/records/districtsdata.h"
#include "map/roads/roadgraph.h"

namespace corvantis {
namespace {

using engine::Vector3;
using DistrictList = CityArea::DistrictList;

constexpr size_t DISTRICTS_SEARCHED_BY_ROADS = 5;
constexpr float BORDER_DISTANCE_FACTOR = 3;  // a station wins until it is so much farther than the map's edge

template <class Test>
std::shared_ptr<District> First(const DistrictList& districts, Test test) {
  for (const auto& district : districts)
    if (test(*district)) return district;
  return nullptr;
}

// Works on its own copy of the list, so the city's districts stay as they are, and keeps their
// order.
template <class Test>
DistrictList Those(DistrictList districts, Test test) {
  std::erase_if(districts, [&](const auto& district) { return !test(*district); });
  return districts;
}

template <class DistanceOf>
DistrictList NearestFirst(DistrictList districts, DistanceOf distanceOf) {
  // The stable sort leaves districts at equal distance in the city's order.
  std::ranges::stable_sort(districts, {}, [&](const auto& district) { return distanceOf(*district); });
  return districts;
}

}  // namespace

CityArea::CityArea(const DistrictsData* data, DistrictList districts, std::unique_ptr<SpawnPoints> spawnPoints,
                   const WebMercatorMapper& posMapper)
    : districts(std::move(districts)), spawnPoints(std::move(spawnPoints)), posMapper_(posMapper) {
  // Without data there is no weather generator, and both forms of GetNewWeather return null.
  if (data) {
    countryIncidents = data->countryIncidents;
    weatherForecastGenerator_ = std::make_unique<WeatherForecastGenerator>(data->climate);
  }
  // Passes station changes of every store on as the city's own events. Stores() reads the members,
  // which matters here: the parameters of the same names have been moved from. The spawn points
  // must not be null.
  for (POI* store : Stores()) {
    store->StationAdded.Add(this, [this](const Station& station) { StationAdded(station); });
    store->StationRemoved.Add(this, [this](const Station& station) { StationRemoved(station); });
  }
}

// Defined here, where the types owned through unique_ptr are complete, as deleting them requires.
CityArea::~CityArea() = default;

void CityArea::AddNavConnectionsToPois(const std::shared_ptr<RoadGraph>& graph) {
  std::unordered_map<int64_t, std::vector<std::shared_ptr<NavConnection>>> roads;
  // Roads without a district id are left out. Grouping them once saves each district a pass over
  // the whole graph.
  for (NavConnection& road : graph->GetNavConnections())
    if (road.districtId) roads[*road.districtId].push_back(graph->Share(road));
  // A district without roads gets an empty list, as the lookup creates one.
  for (const auto& district : districts) district->AssignNavConnectionToPoi(roads[district->Id()]);
}

int CityArea::CareerPoints() const {
  int points = 0;
  for (const auto& district : districts) points += district->CareerPoints();
  return points;
}

engine::Vector2 CityArea::MapCenterPoint() const {
  engine::Vector2 sum;
  float area = 0;
  for (const auto& district : districts) {
    // Larger districts pull the centre towards them: an area of 1 at x = 0 and one of 3 at x = 4
    // give 12 / 4 = 3. Without any area the sum is returned undivided.
    sum = sum + district->shape.Centroid() * district->shape.Area();
    area += district->shape.Area();
  }
  return area > 0 ? sum / area : sum;
}

std::vector<std::string> CityArea::GetAreasNames() const {
  std::vector<std::string> names;
  for (const auto& district : districts) names.push_back(district->DistrictName());
  return names;
}

std::vector<int64_t> CityArea::GetDistrictID() const {
  std::vector<int64_t> ids;
  for (const auto& district : districts) ids.push_back(district->Id());
  return ids;
}

std::shared_ptr<WeatherForecast> CityArea::GetNewWeather(int month, bool isDay) const {
  return weatherForecastGenerator_ ? weatherForecastGenerator_->Generate(month, isDay) : nullptr;
}

std::shared_ptr<WeatherForecast> CityArea::GetNewWeather(const ScriptedWeather& scriptedWeather, int month,
                                                         bool isDay) const {
  return weatherForecastGenerator_ ? weatherForecastGenerator_->Generate(scriptedWeather, month, isDay) : nullptr;
}

std::shared_ptr<District> CityArea::GetDistrictForPoint(engine::Vector2 position) const {
  // Where shapes overlap, the earlier district in the list wins.
  return First(districts, [&](const District& district) { return district.shape.Contains(position); });
}

std::shared_ptr<District> CityArea::GetNearestDistrict(Vector3 position) const {
  const engine::Vector2 point = ToVector2WithoutY(position);
  // A district that contains the point wins outright; distances count only outside all of them.
  // The city must have at least one district, since the result of min_element is dereferenced.
  if (auto here = GetDistrictForPoint(point)) return here;
  return *std::ranges::min_element(
      districts, {}, [&](const auto& district) { return district->shape.SelectionArea().DistanceTo(point); });
}

std::shared_ptr<District> CityArea::GetDistrictForRoad(const NavConnection* road) const {
  return road && road->districtId ? GetDistrictById(*road->districtId) : nullptr;
}

std::shared_ptr<District> CityArea::GetDistrictById(int64_t id) const {
  return First(districts, [&](const District& district) { return district.Id() == id; });
}

std::shared_ptr<District> CityArea::GetAreaByName(std::string_view name) const {
  return First(districts, [&](const District& district) { return district.DistrictName() == name; });
}

std::shared_ptr<NavConnection> CityArea::GetClosestRoad(Vector3 position) const {
  // Outside all districts the answer is null; the nearest district isn't tried.
  const auto district = GetDistrictForPoint(ToVector2WithoutY(position));
  return district ? district->poi->GetClosestRoad(position) : nullptr;
}

std::shared_ptr<Location> CityArea::GetPoiOfType(PoiType type) const {
  // Null when no district has such a place, which RandomDistrictWith also logs.
  const auto district = RandomDistrictWith(type);
  return district ? district->GetPoiOfType(type) : nullptr;
}

std::shared_ptr<Location> CityArea::GetPoiOfTypeAwayFromUnits(PoiType type, const MapOccupants& occupants,
                                                              float minRange) const {
  const auto district = RandomDistrictWith(type);
  return district ? district->GetPoiOfTypeAwayFromUnitsAndIncydents(type, occupants, minRange) : nullptr;
}

std::shared_ptr<Location> CityArea::GetPoiOfTypeWithDistanceFromPosition(PoiType type, Vector3 from,
                                                                         float distance) const {
  const auto toCenter = [&](const District& district) { return Distance(district.shape.CenterPoint(), from); };
  // Tries the districts from the nearest centre outwards. One that has the type may still give an
  // unknown location for this distance, and then the next one is asked.
  for (const auto& district : NearestFirst(districts, toCenter)) {
    if (!district->HasExistingPoi(type)) continue;
    auto location = district->GetPoiOfTypeWithDistanceFromPosition(type, from, distance);
    if (!location->unknown) return location;
  }
  return nullptr;
}

std::shared_ptr<Location> CityArea::GetNextStation(PoiType type) const {
  // Asks the store itself, not HasExistingPoi as RandomDistrictWith does, and logs nothing when no
  // district qualifies.
  const DistrictList candidates = Those(districts, [&](const District& d) { return d.poi->HasPoiOfType(type); });
  return candidates.empty() ? nullptr : RandomElement(candidates)->GetNextStation(type);
}

MapObjects CityArea::GetPoisOfType(PoiType type) const {
  MapObjects all;
  for (const auto& district : districts) std::ranges::copy(district->poi->GetPoisOfType(type), std::back_inserter(all));
  return all;
}

engine::Routine CityArea::GetClosestPoiOfType(PoiType type, Vector3 startingPoint, FoundPosition result) const {
  const auto city = shared_from_this();  // who waits for the roads may outlive the game
  // The district around the starting point goes first, even if the centre of another is nearer. If
  // it finds nothing, it comes up again in the ordered search below.
  if (const auto district = GetDistrictForPoint(ToVector2WithoutY(startingPoint)))
    co_await district->poi->GetClosestPoiOfType(type, startingPoint, result, SearchType::BY_ROADS_AND_DISTANCE);
  const DistrictList order = NearestFirst(districts, [&](const District& district) {
    return Distance(ToVector3WithoutY(district.shape.Centroid()), startingPoint);
  });
  // Ends with the first district that finds something, so a farther district might hold a closer
  // place. The first five are searched by roads as well, those from index 5 on by distance alone.
  for (size_t i = 0; i < order.size() && !result.responseObject; ++i) {
    const auto how = i < DISTRICTS_SEARCHED_BY_ROADS ? SearchType::BY_ROADS_AND_DISTANCE : SearchType::ONLY_BY_DISTANCE;
    co_await order[i]->poi->GetClosestPoiOfType(type, startingPoint, result, how);
  }
}

engine::Routine CityArea::GetClosestSpawnPointOfType(PoiType type, Vector3 startingPoint, FoundPosition result) const {
  // Keeps the city, and with it the spawn points, alive while the searches wait.
  const auto city = shared_from_this();
  FoundPosition poiPosition, borderPoint;
  // When a border road is asked for, the station search is skipped and poiPosition stays empty, so
  // the border is the answer.
  if (type != PoiType::BORDER_ROAD)
    co_await spawnPoints->GetClosestPoiOfType(type, startingPoint, poiPosition, SearchType::ONLY_BY_ROADS);
  co_await spawnPoints->GetClosestPoiOfType(PoiType::BORDER_ROAD, startingPoint, borderPoint,
                                            SearchType::ONLY_BY_ROADS);
  const std::optional<Vector3> station = poiPosition.responseObject, border = borderPoint.responseObject;
  // With a border road 100 away, a station 299 away wins and one 300 away loses. If only one of
  // them is found it is taken, and if neither is, the result stays empty.
  const bool stationWins = station && (!border || Distance(*station, startingPoint) <
                                                      BORDER_DISTANCE_FACTOR * Distance(*border, startingPoint));
  result.responseObject = stationWins ? station : border;
}

PoiInfo CityArea::GetFarthestSpawnpointOfType(PoiType type, Vector3 point) const {
  return spawnPoints->GetFarthestPoiOfType(type, point);
}

// Nothing is farther from a place beyond the opposite edge.
PoiInfo CityArea::GetBorderRoad(Vector3 direction) const {
  constexpr float BEYOND_THE_MAP = 1000;
  // For a direction along x and a centre at 0, the search starts from x = -1000, so the farthest
  // border road lies on the positive side.
  return GetFarthestSpawnpointOfType(PoiType::BORDER_ROAD,
                                     ToVector3WithoutY(MapCenterPoint()) - direction * BEYOND_THE_MAP);
}

void CityArea::AddPoi(MapObject object, PoiType type) {
  // An object outside all districts is not added anywhere.
  if (const auto district = GetDistrictForPoint(ToVector2WithoutY(object->GetPoint())))
    district->poi->AddPoi(std::move(object), type, true);
}

MapObject CityArea::DeletePoi(PoiType type, Vector3 position) {
  // The position picks the district, so it must lie in the one that holds the place; outside all
  // districts the result is null.
  const auto district = GetDistrictForPoint(ToVector2WithoutY(position));
  return district ? district->poi->DeletePoi(position, type) : nullptr;
}

std::vector<Station> CityArea::Stations() const {
  std::vector<Station> all;
  // Includes the stations among the spawn points, not just those of the districts.
  for (const POI* store : Stores()) std::ranges::copy(store->Stations(), std::back_inserter(all));
  return all;
}

Station CityArea::AddBoughtStation(District& district, Vector3 position, PoiType type, SpawnedPois& saved) {
  // Checked before anything is created or saved, so a wrong type leaves the city and the save
  // unchanged.
  if (!IsStation(type))
    throw std::out_of_range("Function AddCustomPoi can only add HOSPITAL/POLICE_STATION/FIRE_STATION");
  const Station station{NewPoi(type, position), type, Station::Origin::BOUGHT};
  const engine::Vector2 mercator = posMapper_.ToWorldSpace(position);
  // The place gets its map coordinates as lists with a single point each, before it is saved and
  // handed to the district.
  station.poi->x = {mercator.x}, station.poi->y = {mercator.y};
  // The saved places and the district's store share the same place, which RemoveBoughtStation
  // later uses to take it out of both.
  saved.AddPoi(district.Id(), station.poi, type, true);
  district.poi->AddStation(station);
  return station;
}

void CityArea::RemoveBoughtStation(Station station, SpawnedPois& saved) {
  // Happens for any origin; only a bought station goes on to be taken out of the stores.
  saved.RemovePoi(*station.poi);
  if (station.origin != Station::Origin::BOUGHT) return;
  // A station doesn't say which store holds it, so all are asked, including those that don't have
  // it.
  for (POI* store : Stores()) store->RemoveStation(station);
}

std::shared_ptr<District> CityArea::RandomDistrictWith(PoiType type) const {
  const DistrictList candidates = Those(districts, [&](const District& d) { return d.HasExistingPoi(type); });
  // The choice is among districts, not places: a district with many places of the type is listed
  // once, like one with a single place.
  if (!candidates.empty()) return RandomElement(candidates);
  engine::LogWarning("No POI of type in CityArea: " + engine::NameOf(type));
  return nullptr;
}

std::vector<POI*> CityArea::Stores() const {
  // These pointers own nothing; they are valid only as long as the districts and the spawn points
  // are. The list is built anew on each call.
  std::vector<POI*> stores;
  for (const auto& district : districts) stores.push_back(district->poi.get());
  stores.push_back(spawnPoints.get());
  return stores;
}

}  // namespace corvantis
