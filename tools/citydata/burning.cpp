#include "citydata/burning.h"

#include <algorithm>
#include <cmath>

namespace citydata {
namespace {

constexpr double FULL_FUEL = 200;    // of a cell that is all wood
constexpr double LEAST_FUEL = 0.15;  // share below which a fire finds nothing to go on with
constexpr double DENSE = 0.2;        // share of buildings from which fire leaps from one to the next
constexpr double LEAST_ENERGY = 400, MOST_ENERGY = 2400;
constexpr double WATER_SHARE = 0.05;

double Fuel(Land land) {
  switch (land) {
    case Land::FOREST:
      return 1;
    case Land::INDUSTRIAL:
      return 0.5;
    case Land::GREEN:
      return 0.25;
    case Land::OPEN:
      return 0.1;
    default:
      return 0;
  }
}

}  // namespace

corvantis::MinigridData FuelOf(const LandMap& map, int64_t column, int64_t row) {
  corvantis::MinigridData data;
  data.resolution = FIRE_CELLS;
  data.fireFuel.assign(FIRE_CELLS, std::vector<double>(FIRE_CELLS));
  data.fireInitEnergy = data.fireFuel;
  data.hasWater.assign(FIRE_CELLS, std::vector<int32_t>(FIRE_CELLS));
  const Grid& grid = map.grid;
  const int side = static_cast<int>(TILE_SIZE / grid.cellSize / FIRE_CELLS);
  const int left = grid.Column(column * TILE_SIZE), top = grid.Row(row * TILE_SIZE);
  for (int y = 0; y < FIRE_CELLS; ++y)
    for (int x = 0; x < FIRE_CELLS; ++x) {
      double fuel = 0, built = 0, water = 0;
      for (int i = 0; i < side * side; ++i) {
        const int cell = grid.Index(left + x * side + i % side, top + y * side + i / side);
        fuel += Fuel(map.land[cell]);
        built += map.built[cell];
        water += map.land[cell] == Land::WATER;
      }
      const double cells = side * side;
      if (built / cells >= DENSE) fuel += built;
      const double share = std::min(1.0, fuel / cells);
      data.hasWater[y][x] = water / cells > WATER_SHARE;
      if (share < LEAST_FUEL) continue;
      data.fireFuel[y][x] = std::round(share * FULL_FUEL);
      // Wood and dry grass catch fire sooner than houses.
      data.fireInitEnergy[y][x] = std::round(LEAST_ENERGY + (MOST_ENERGY - LEAST_ENERGY) * built / cells);
    }
  return data;
}

}  // namespace citydata
