// Regions of grid cells that grow from seeds, and the borders between them.
#pragma once
#include <cstdint>
#include <vector>

#include "citydata/grid.h"

namespace citydata {

inline constexpr int NO_REGION = -1;

// Each cell goes to the seed from which it is reached at the least cost; cells of cost 0 belong to none,
// nor do those that no seed reaches. Seeds are cells; the result holds their positions in the list.
std::vector<int> GrowRegions(const Grid& grid, const std::vector<uint16_t>& costs, const std::vector<int>& seeds);

// Gives each block between the lines to the region that has most of it, so that borders run along streets and not
// through houses. Open land stays divided as it is. Here each region has one seed.
void KeepBlocksWhole(const Grid& grid, const std::vector<Path>& lines, const std::vector<int>& seeds,
                     std::vector<int>& regions);

// A line between two regions, or a region and the outside, from one meeting point of borders to the next;
// a ring where it meets no other. `left` lies to the left of its direction on the map.
struct Border {
  int left = NO_REGION, right = NO_REGION;
  Path line;
};
std::vector<Border> TraceBorders(const Grid& grid, const std::vector<int>& regions);

// Turns the steps of traced borders into smooth lines. Where a guide (a road, a rail, a shore) runs within
// reach, the border lies on it; elsewhere it may deviate by so many cells. Borders that met still meet, and neighbours
// still share them.
void SmoothBorders(std::vector<Border>& borders, const Grid& grid, const std::vector<Path>& guides,
                   double tolerance = 3);

// The rings of one region, put together from its borders.
Paths RingsOf(int region, const std::vector<Border>& borders);

}  // namespace citydata
