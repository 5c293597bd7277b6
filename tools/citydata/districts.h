// The districts of a city, grown from the centres of its suburbs.
#pragma once
#include <string>
#include <vector>

#include "citydata/extract.h"
#include "citydata/grid.h"
#include "citydata/roads.h"

namespace citydata {

struct Suburb {
  Point center;
  int district = -1;  // the position of the district that it belongs to; -1: one next to it
};

struct District {
  Paths rings;  // outlines and holes
  int roads = 0;
};

struct Districts {
  Grid grid;
  std::vector<int> cells;  // the position in the list of the district that each cell belongs to, or -1
  std::vector<District> list;
};

// Suburbs that belong to no district yet join the one to which most roads lead, the smallest first.
Districts GrowDistricts(const Extract& extract, const std::vector<Road>& roads, const Path& outline,
                        const std::vector<Suburb>& suburbs);

}  // namespace citydata
