// How the land of a city is used, cell by cell.
#pragma once
#include <cstdint>
#include <vector>

#include "citydata/extract.h"
#include "citydata/grid.h"

namespace citydata {

enum class Land : uint8_t { OPEN, RESIDENTIAL, BUSINESS, INDUSTRIAL, GREEN, FOREST, WATER };

struct LandMap {
  Grid grid;
  std::vector<Land> land;
  std::vector<uint8_t> built;  // 1 where a building stands
};

LandMap SurveyLand(const Extract& extract, const Grid& grid);

}  // namespace citydata
