#pragma once
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "map/loading/dataformat.h"
#include "map/mapgrid.h"

namespace corvantis {

class CityArea;
class CityData;
class DistrictsData;
class RoadGraph;
class SpawnedPois;

// Turns the chosen districts into the playable map, over many frames, and owns what it makes.
class CityTileMap : public engine::Component {
 public:
  static constexpr int ZOOM = MapGrid::ZOOM;

  // One of the two comes, in a later frame, unless the generation is stopped. A failure has a text for the player.
  engine::Event<CityTileMap&> MapLoaded;
  engine::Event<const std::string&> MapFailed;

  DataFormat tileFormat = DataFormat::MSGPACK;
  bool isReloading = false;  // after the player took on districts: the loading screen says so

  // Each generation is a map's only one.
  void GenerateFromCityBounds(std::shared_ptr<DistrictsData> districtsData, std::shared_ptr<SpawnedPois> spawnedPois);
  // Also ends what workers and servers are doing for it.
  void StopGeneration();

  engine::Vector3 RandomCorner() const;

  // Whole once the map is loaded.
  MapGrid grid;
  std::shared_ptr<DistrictsData> districtBounds;
  std::shared_ptr<const WebMercatorMapper> posMapper;
  std::shared_ptr<CityData> cityData;  // all tiles; its roads are those that can be reached
  std::shared_ptr<RoadGraph> roadGraph;
  std::shared_ptr<CityArea> cityArea;
};

}  // namespace corvantis
