#pragma once
#include <memory>
#include <stop_token>
#include <string>

#include "engine/scene/component.h"
#include "map/data/mapgrid.h"
#include "map/imagery/tilestyle.h"
#include "map/loading/dataformat.h"
#include "map/paths/pathfinder.h"

namespace corvantis {

class CityArea;
class CityData;
class DistrictsData;
class RoadGraph;
class SpawnedPois;
class TileGrid;

// Turns the chosen districts into the playable map, over many frames, and owns what it makes.
class CityTileMap final : public engine::Component {
 public:
  static constexpr int ZOOM = MapGrid::ZOOM;

  // One of the two comes, in a later frame, unless the generation is stopped. A failure has a text for the player.
  engine::Event<CityTileMap&> MapLoaded;
  engine::Event<const std::string&> MapFailed;

  TileStyle style = TileStyle::Corvantis;
  DataFormat tileFormat = DataFormat::MSGPACK;
  bool isReloading = false;  // after the player took on districts: the loading screen says so

  // Once for each map. The places that the city adds go into `spawnedPois`, if there is one.
  void GenerateFromCityBounds(std::shared_ptr<DistrictsData> districtsData, std::shared_ptr<SpawnedPois> spawnedPois);
  // The same for developers, without districts: the tile of the place is the north-west one, and the whole map is the
  // district "default". `city` is an installed one that has the tiles, if any has.
  void GenerateFromPlace(float lat, float lon, int gridSpanW, int gridSpanH, std::string city,
                         std::shared_ptr<SpawnedPois> spawnedPois);
  // Also ends what workers and servers are doing for it.
  void StopGeneration();

  engine::Vector3 RandomCorner() const;

  // Whole once the map is loaded.
  MapGrid grid;
  std::shared_ptr<DistrictsData> districtBounds;  // null for a bare place
  std::shared_ptr<const WebMercatorMapper> posMapper;
  std::shared_ptr<CityData> cityData;  // all tiles; its roads are those that can be reached
  std::shared_ptr<RoadGraph> roadGraph;
  std::shared_ptr<CityArea> cityArea;
  engine::Ref<TileGrid> tileGrid;

 private:
  void Update() override { pathFinder_.Update(); }
  void Destroyed() override { stop_.request_stop(); }

  engine::Routine GenerateMap(std::shared_ptr<SpawnedPois> spawnedPois);
  void SpawnGrid();
  engine::Routine LoadCityData();
  engine::Routine CreateShapes(SpawnedPois& spawnedPois);
  engine::Routine CreateCityArea(SpawnedPois& spawnedPois);
  engine::Routine UpdateRoutingData();
  engine::Routine WaitForImagery();
  void ShowOffroads();
  void Fail(const std::exception& failure);

  PathFinder pathFinder_;
  std::stop_source stop_;
};

}  // namespace corvantis
