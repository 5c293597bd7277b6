#pragma once
#include "citydata/land.h"
#include "map/data/minigriddata.h"

namespace citydata {

inline constexpr int FIRE_CELLS = 16;  // along the side of a tile

// What a fire finds in one tile: fuel in woods, dry land and blocks of houses that stand close together.
// Loose housing stops it.
corvantis::MinigridData FuelOf(const LandMap& map, int64_t column, int64_t row);

}  // namespace citydata
