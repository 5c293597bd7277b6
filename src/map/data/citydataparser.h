#pragma once
#include <memory>
#include <vector>

#include "engine/base/routine.h"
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
  // Into an empty record, after two frames, so that a loading screen is drawn first.
  static engine::Routine merge(Tiles cityDataList, std::shared_ptr<CityData> rezult);

  // Null where a tile has no grid or the grids don't match.
  static std::shared_ptr<MinigridData> MergeMinigridData(const Tiles& cityDataList);
};

}  // namespace corvantis
