#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

class OsmBuilding;
class OsmPOI;
class OsmPolygon;
class OsmRoute;
struct MinigridData;

// The map data of one tile, or of all tiles of a map.
class CityData {
 public:
  static constexpr const char* typeName = "CityData";
  static void Describe(engine::Members<CityData>& members);

  int32_t localX = 0, localY = 0;  // the tile's column and row in the loaded grid, from the north-west
  std::vector<std::shared_ptr<OsmBuilding>> buildings;
  std::vector<std::shared_ptr<OsmRoute>> highways;
  std::vector<std::shared_ptr<OsmPolygon>> constructionAreas;
  std::vector<std::shared_ptr<OsmPOI>> poi;
  std::shared_ptr<MinigridData> minigridData;
  std::vector<int64_t> intersectingAreas;  // ids of the districts that the tile touches
};

}  // namespace corvantis
