/*
 * Joins the tiles of a map into one CityData. merge sorts the tiles by place, gathers each kind of
 * shape without its repeats, and then has the fire grids laid side by side. The shapes use localX
 * and localY only for that order, but the grids are placed by them, so both must be set and not
 * negative. MergeMinigridData makes sure that each tile has a grid of one common resolution, which
 * MergeArrays takes for granted.
 */
#include "map/data/citydataparser.h"

#include <algorithm>
#include <limits>
#include <unordered_set>

#include "engine/base/log.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace corvantis {
namespace {

using Tiles = CityDataParser::Tiles;
template <class T>
using Rows = std::vector<std::vector<T>>;

template <class Shape>
using Shapes = std::vector<std::shared_ptr<Shape>>;

template <class Shape>
Shapes<Shape> MergeShapes(const Tiles& tiles, Shapes<Shape> CityData::*list) {
  const auto hash = [](const Shape* shape) { return shape->Hash(); };
  const auto equal = [](const Shape* a, const Shape* b) { return a->Equals(*b); };
  // Compares the shapes themselves rather than their addresses, since each tile has its own copy
  // of a shape on its edge. The 0 is only there to reach the parameters for hash and equality.
  // Null entries aren't allowed, as both follow the pointer.
  std::unordered_set<const Shape*, decltype(hash), decltype(equal)> known(0, hash, equal);
  Shapes<Shape> merged;
  for (const auto& tile : tiles)
    for (const auto& shape : (*tile).*list)
      if (known.insert(shape.get()).second) merged.push_back(shape);
  return merged;
}

// Lays the tiles' squares side by side; places without a tile keep zeros.
template <class T>
Rows<T> MergeArrays(const Tiles& tiles, Rows<T> MinigridData::*array) {
  // There is a first tile: MergeMinigridData returns before this when the list is empty.
  const size_t side = static_cast<size_t>(std::max(0, tiles.front()->minigridData->resolution));
  size_t columns = 1, rows = 1;
  for (const auto& tile : tiles) {
    const Rows<T>& square = (*tile->minigridData).*array;
    if (square.size() != side || std::any_of(square.begin(), square.end(), [&](auto& r) { return r.size() != side; })) {
      engine::LogWarning(square.empty() ? "Cannot merge null array - aborting"
                                        : "Cannot merge an array of the wrong size - aborting");
      // One tile without this array empties it for the whole map; the other arrays are still
      // merged.
      return {};
    }
    columns = std::max(columns, static_cast<size_t>(tile->localX) + 1);
    rows = std::max(rows, static_cast<size_t>(tile->localY) + 1);
  }
  // With a resolution of 4 and tiles up to column 2 and row 1, this makes 8 rows of 12. Row 3 of
  // the tile at column 2, row 1 then goes to row 7, from column 8 on.
  Rows<T> merged(rows * side, std::vector<T>(columns * side));
  for (const auto& tile : tiles)
    for (size_t row = 0; row < side; ++row) {
      const std::vector<T>& values = ((*tile->minigridData).*array)[row];
      std::copy(values.begin(), values.end(), merged[tile->localY * side + row].begin() + tile->localX * side);
    }
  return merged;
}

}  // namespace

std::shared_ptr<CityData> CityDataParser::merge(Tiles cityDataList) {
  // By row, then column: MergeShapes keeps the first of equal shapes, so the order decides whose
  // copy stays.
  std::ranges::stable_sort(cityDataList, {}, [](const auto& tile) { return std::pair(tile->localY, tile->localX); });
  auto result = std::make_shared<CityData>();
  result->buildings = MergeShapes(cityDataList, &CityData::buildings);
  result->highways = MergeShapes(cityDataList, &CityData::highways);
  result->constructionAreas = MergeShapes(cityDataList, &CityData::constructionAreas);
  result->poi = MergeShapes(cityDataList, &CityData::poi);
  result->minigridData = MergeMinigridData(cityDataList);
  return result;
}

std::shared_ptr<MinigridData> CityDataParser::MergeMinigridData(const Tiles& cityDataList) {
  int32_t min = std::numeric_limits<int32_t>::max(), max = std::numeric_limits<int32_t>::min();
  for (const auto& tile : cityDataList) {
    if (!tile->minigridData) return nullptr;
    min = std::min(min, tile->minigridData->resolution);
    max = std::max(max, tile->minigridData->resolution);
  }
  // Also true without any tiles, as min and max then still have their opposite starting values.
  if (min != max) {
    engine::LogWarning("Minigrid tiles does not match in size (min:" + std::to_string(min) +
                       ", max:" + std::to_string(max) + ")");
    return nullptr;
  }
  auto merged = std::make_shared<MinigridData>();
  merged->resolution = min;
  merged->fireFuel = MergeArrays(cityDataList, &MinigridData::fireFuel);
  merged->fireInitEnergy = MergeArrays(cityDataList, &MinigridData::fireInitEnergy);
  merged->hasWater = MergeArrays(cityDataList, &MinigridData::hasWater);
  return merged;
}

}  // namespace corvantis
