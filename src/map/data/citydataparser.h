#pragma once
#include <memory>
#include <vector>

#include "map/data/citydata.h"
#include "map/data/minigriddata.h"

namespace corvantis {

// Joins the tiles of a map.
class CityDataParser {
 public:
  using Tiles = std::vector<std::shared_ptr<CityData>>;

  // Shapes that several tiles carry stay once; all of them are shared with the tiles. The order in which
  // the tiles arrived makes no difference.
  static std::shared_ptr<CityData> merge(Tiles cityDataList);

  // Null where a tile has no grid or the grids don't match.
  static std::shared_ptr<MinigridData> MergeMinigridData(const Tiles& cityDataList);
};

}  // namespace corvantis
