// Makes the playable city out of its districts and the map's data, in three steps:
//   auto factory = std::make_shared<CityAreaFactory>(districts, *merged, w, h, mapper, spawnedPois);
//   co_await OnWorker([factory](std::stop_token stop) { factory->Build(stop); });
//   cityArea = factory->Finish(spawnedPois);
// The same input gives the same city.
#pragma once
#include <memory>
#include <stop_token>
#include <vector>

#include "city/construction/districtfactory.h"
#include "city/poi/spawnedpois.h"
#include "config/cityconfig.h"
#include "core/geo/webmercatormapper.h"

namespace corvantis {

class CityArea;
class CityData;
class DistrictsData;
class FloodFillGroup;
class RoadBuckets;
class SpawnPoints;

class CityAreaFactory {
 public:
  // On the main thread. The districts, the merged data of the w x h tiles and the added places have their world
  // coordinates. Without districts the whole map is one.
  CityAreaFactory(std::shared_ptr<const DistrictsData> districtsData, const CityData& data, int w, int h,
                  const WebMercatorMapper& posMapper, const SpawnedPois& spawnedPois);
  ~CityAreaFactory();

  // On any thread; the map's shapes are its own meanwhile. Throws where no district has roads.
  void Build(std::stop_token stop = {});
  // On the main thread, once, after a Build that wasn't stopped. The places that were added go into `spawnedPois`, the
  // choice of the daughter's school into the level, if there is one.
  std::shared_ptr<CityArea> Finish(SpawnedPois& spawnedPois);

  // After Build: all roads that the districts can reach, and a way from each station to them.
  OsmRoutes roadGraph;
  // How many streets hang together with the districts', with the small ones around them that the graph leaves out.
  std::ptrdiff_t connectedStreets = 0;

 private:
  void SortIntoDistricts();
  void TakeInSideStreets();
  OsmRoutes PruneRoads();
  FloodFillGroup FindNetworks(const OsmRoutes& routes) const;
  void LeaveOutCutOffHouses(OsmRoutes streets);
  void SetPois(DistrictFactory& district) const;
  void CreateBorderRoads(const RoadBuckets& roads);
  void AddRoadConnectionsToStations(const RoadBuckets& roads);
  void AddFacilitiesSpawnedPois(const CityArea& city, const SpawnedPois& spawnedPois) const;
  void AddDaughterSchool(const CityArea& city) const;

  const CityGeometryConfig config_;
  const std::shared_ptr<const DistrictsData> districtsData_;
  const bool defaultArea_;      // the first district gets the whole map
  const engine::Vector2 size_;  // of the grid of tiles, in world units
  const WebMercatorMapper posMapper_;
  SpawnedPois spawnedPois_;  // the worker's copy
  MapShare remaining_;       // what no district has taken
  std::vector<DistrictFactory> districts_;
  std::unique_ptr<SpawnPoints> spawnPoints_;
};

}  // namespace corvantis
