#include "map/data/citydataparser.h"

#include <algorithm>
#include <chrono>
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
  const size_t side = static_cast<size_t>(std::max(0, tiles.front()->minigridData->resolution));
  size_t columns = 1, rows = 1;
  for (const auto& tile : tiles) {
    const Rows<T>& square = (*tile->minigridData).*array;
    if (square.size() != side || std::any_of(square.begin(), square.end(), [&](auto& r) { return r.size() != side; })) {
      engine::LogWarning(square.empty() ? "Cannot merge null array - aborting"
                                        : "Cannot merge an array of the wrong size - aborting");
      return {};
    }
    columns = std::max(columns, static_cast<size_t>(tile->localX) + 1);
    rows = std::max(rows, static_cast<size_t>(tile->localY) + 1);
  }
  Rows<T> merged(rows * side, std::vector<T>(columns * side));
  for (const auto& tile : tiles)
    for (size_t row = 0; row < side; ++row) {
      const std::vector<T>& values = ((*tile->minigridData).*array)[row];
      std::copy(values.begin(), values.end(), merged[tile->localY * side + row].begin() + tile->localX * side);
    }
  return merged;
}

void MergeInto(Tiles tiles, CityData& result) {
  const auto start = std::chrono::steady_clock::now();
  std::stable_sort(tiles.begin(), tiles.end(), [](const auto& a, const auto& b) {
    return std::pair(a->localY, a->localX) < std::pair(b->localY, b->localX);
  });
  result.buildings = MergeShapes(tiles, &CityData::buildings);
  result.highways = MergeShapes(tiles, &CityData::highways);
  result.constructionAreas = MergeShapes(tiles, &CityData::constructionAreas);
  result.poi = MergeShapes(tiles, &CityData::poi);
  result.minigridData = CityDataParser::MergeMinigridData(tiles);
  const auto time = std::chrono::steady_clock::now() - start;
  engine::Log("CityDataParser merge - " +
              std::to_string(std::chrono::duration_cast<std::chrono::milliseconds>(time).count()) + " ms");
}

}  // namespace

std::shared_ptr<CityData> CityDataParser::merge(Tiles cityDataList) {
  auto result = std::make_shared<CityData>();
  MergeInto(std::move(cityDataList), *result);
  return result;
}

engine::Routine CityDataParser::merge(Tiles cityDataList, std::shared_ptr<CityData> rezult) {
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  MergeInto(std::move(cityDataList), *rezult);
  engine::Log("!!!!!rezult.highways.Length!!!!!=" + std::to_string(rezult->highways.size()));
  engine::Log("rezult.buildings.Length=" + std::to_string(rezult->buildings.size()));
  engine::Log("rezult.allConstructionAreas.Length=" + std::to_string(rezult->constructionAreas.size()));
  engine::Log("rezult.poi.Length=" + std::to_string(rezult->poi.size()));
}

std::shared_ptr<MinigridData> CityDataParser::MergeMinigridData(const Tiles& cityDataList) {
  int32_t min = std::numeric_limits<int32_t>::max(), max = std::numeric_limits<int32_t>::min();
  for (const auto& tile : cityDataList) {
    if (!tile->minigridData) return nullptr;
    min = std::min(min, tile->minigridData->resolution);
    max = std::max(max, tile->minigridData->resolution);
  }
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
