#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "city/poi/poiinfo.h"
#include "city/poi/poilist.h"
#include "city/poi/station.h"
#include "core/geo/webmercatormapper.h"
#include "engine/base/event.h"
#include "engine/base/routine.h"
#include "map/records/countryincidents.h"

namespace corvantis {

class District;
class DistrictsData;
class Location;
class NavConnection;
class POI;
class RoadGraph;
class SpawnedPois;
class SpawnPoints;
class WeatherForecastGenerator;
struct MapOccupants;
struct ScriptedWeather;
struct WeatherForecast;

// The playable city: whoever wants to know where something is asks here. Of several districts that could answer, the
// first one does.
class CityArea : public engine::Subscriber, public std::enable_shared_from_this<CityArea> {
 public:
  using DistrictList = std::vector<std::shared_ptr<District>>;

  // `data` tells the climate and the country's incidents; it may be null.
  CityArea(const DistrictsData* data, DistrictList districts, std::unique_ptr<SpawnPoints> spawnPoints,
           const WebMercatorMapper& posMapper);
  ~CityArea() override;
  // Once, when the graph stands: each district gets its roads.
  void AddNavConnectionsToPois(const std::shared_ptr<RoadGraph>& graph);

  const DistrictList districts;
  const std::unique_ptr<SpawnPoints> spawnPoints;
  std::vector<CountryIncidents> countryIncidents;

  const WebMercatorMapper& PosMapper() const { return posMapper_; }
  int CareerPoints() const;
  engine::Vector2 MapCenterPoint() const;
  // Of its districts, in their order.
  std::vector<std::string> GetAreasNames() const;
  std::vector<int64_t> GetDistrictID() const;

  // Null in a city without a climate.
  std::shared_ptr<WeatherForecast> GetNewWeather(int month, bool isDay) const;
  std::shared_ptr<WeatherForecast> GetNewWeather(const ScriptedWeather& scriptedWeather, int month, bool isDay) const;

  // Null where there is none.
  std::shared_ptr<District> GetDistrictForPoint(engine::Vector2 position) const;
  std::shared_ptr<District> GetDistrictForRoad(const NavConnection* road) const;
  std::shared_ptr<District> GetDistrictById(int64_t id) const;
  std::shared_ptr<District> GetAreaByName(std::string_view name) const;
  std::shared_ptr<NavConnection> GetClosestRoad(engine::Vector3 position) const;
  // The one that lies there, else the one whose edge is nearest: what happens outside has its address from it.
  std::shared_ptr<District> GetNearestDistrict(engine::Vector3 position) const;

  // Random places. Null where no district has the kind; `unknown` where the chosen one has none left.
  std::shared_ptr<Location> GetPoiOfType(PoiType type) const;
  std::shared_ptr<Location> GetPoiOfTypeAwayFromUnits(PoiType type, const MapOccupants& occupants,
                                                      float minRange) const;
  std::shared_ptr<Location> GetPoiOfTypeWithDistanceFromPosition(PoiType type, engine::Vector3 from,
                                                                 float distance) const;
  std::shared_ptr<Location> GetNextStation(PoiType type) const;
  MapObjects GetPoisOfType(PoiType type) const;

  // Looks first in the district where the place lies, then in the others, from the nearest one on.
  engine::Routine GetClosestPoiOfType(PoiType type, engine::Vector3 startingPoint, FoundPosition result) const;
  // Outside the districts: a station, or the edge of the map where that is much nearer.
  engine::Routine GetClosestSpawnPointOfType(PoiType type, engine::Vector3 startingPoint, FoundPosition result) const;
  PoiInfo GetFarthestSpawnpointOfType(PoiType type, engine::Vector3 point) const;
  // The road that leaves the map farthest out in a direction of length 1.
  PoiInfo GetBorderRoad(engine::Vector3 direction) const;

  // Outside the districts these do nothing.
  void AddPoi(MapObject object, PoiType type);
  MapObject DeletePoi(PoiType type, engine::Vector3 position);

  // All that the map marks, in the districts and around them.
  std::vector<Station> Stations() const;
  engine::Event<const Station&> StationAdded, StationRemoved;
  // The player's own stations; `saved` is the level's record of them. Throws for kinds that aren't stations.
  Station AddBoughtStation(District& district, engine::Vector3 position, PoiType type, SpawnedPois& saved);
  void RemoveBoughtStation(Station station, SpawnedPois& saved);

 private:
  std::shared_ptr<District> RandomDistrictWith(PoiType type) const;
  std::vector<POI*> Stores() const;

  WebMercatorMapper posMapper_;
  std::unique_ptr<WeatherForecastGenerator> weatherForecastGenerator_;
};

}  // namespace corvantis
