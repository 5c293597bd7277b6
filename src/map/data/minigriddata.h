#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/type.h"

namespace corvantis {

// What the city fire burns on: square cells, by row from the north and column from the west.
struct MinigridData {
  static constexpr const char* typeName = "MinigridData";
  static void Describe(engine::Members<MinigridData>& members);

  int32_t resolution = 0;  // cells along the side of a tile
  std::vector<std::vector<double>> fireFuel;
  std::vector<std::vector<double>> fireInitEnergy;
  std::vector<std::vector<int32_t>> hasWater;
};

}  // namespace corvantis
