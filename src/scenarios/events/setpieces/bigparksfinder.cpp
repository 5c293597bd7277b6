#include "scenarios/events/setpieces/bigparksfinder.h"

#include <algorithm>
#include <map>

#include "city/cityarea.h"
#include "city/location.h"
#include "core/collections/queries.h"
#include "core/collections/random.h"
#include "game/gamemanager.h"
#include "map/fire/bigfiregrid.h"
#include "map/iobjectonmap.h"
#include "scenarios/events/eventplaces.h"

namespace corvantis::BigParksFinder {
namespace {

using engine::Vector2Int;
using engine::Vector3;

constexpr float NODE_TO_NODE_DIST = 1.25f, NEIGHBOUR_DIST = 4.1f;  // both squared
constexpr size_t LEAST_PARK = 15, RANDOM_MAX = 10;
constexpr int MIN_NEIGHBOURS = 9;
constexpr double MIN_FUEL = 10;
constexpr int SURROUNDINGS = 2;  // steps: 13 cells
constexpr size_t LEAST_CELLS_AROUND = 7;
constexpr int PLACES_TO_COMPARE = 40, MOST_TRIES = 1000;

auto Within(Vector3 middle, float squaredDistance) {
  return [=](Vector3 point) { return (point - middle).SquaredLength() < squaredDistance; };
}

// The last point, and all that hang together with it.
std::vector<Vector3> TakePark(std::vector<Vector3>& points) {
  std::vector<Vector3> park{points.back()};
  points.pop_back();
  for (size_t i = 0; i < park.size(); ++i) {
    const auto isNear = Within(park[i], NODE_TO_NODE_DIST);
    std::ranges::copy_if(points, std::back_inserter(park), isNear);
    std::erase_if(points, isNear);
  }
  return park;
}

// The depth of a forest has too few roads.
bool IsWorthAFire(const BigFireGrid& grid, Vector2Int cell) {
  return !CellsToLight(grid, cell, 0).empty() && CellsToLight(grid, cell, SURROUNDINGS).size() >= LEAST_CELLS_AROUND;
}

std::optional<Vector2Int> CellInBigPark(const BigFireGrid& grid) {
  std::vector<Vector3> points;
  for (const auto& park : GameManager::instance->cityArea->GetPoisOfType(PoiType::PARK))
    points.push_back(park->GetPoint());
  Shuffle(points);
  std::vector<Vector2Int> cells;
  for (const Vector3 heart : HeartsOfParks(std::move(points)))
    if (cells.size() < RANDOM_MAX && IsWorthAFire(grid, grid.CellAt(heart))) cells.push_back(grid.CellAt(heart));
  return cells.empty() ? std::nullopt : std::optional(RandomElement(cells));
}

std::optional<Vector2Int> CellAmidFuel(const BigFireGrid& grid) {
  std::vector<Vector2Int> cells;
  // Some cities have little fuel beside their roads.
  for (int i = 0; i < PLACES_TO_COMPARE || (cells.empty() && i < MOST_TRIES); ++i)
    if (const auto road = EventPlaces::InCity(); road && !CellsToLight(grid, grid.CellAt(road->position), 0).empty())
      cells.push_back(grid.CellAt(road->position));
  return AnyMaxBy(cells, [&](Vector2Int cell) { return CellsToLight(grid, cell, SURROUNDINGS).size(); });
}

}  // namespace

std::vector<Vector3> HeartsOfParks(std::vector<Vector3> parkPoints) {
  std::multimap<ptrdiff_t, Vector3, std::greater<>> byNeighbours;
  while (!parkPoints.empty()) {
    const std::vector<Vector3> park = TakePark(parkPoints);
    if (park.size() < LEAST_PARK) continue;
    for (const Vector3 point : park)
      byNeighbours.emplace(std::ranges::count_if(park, Within(point, NEIGHBOUR_DIST)), point);
  }
  std::vector<Vector3> hearts;
  for (const auto& [neighbours, point] : byNeighbours)
    if (neighbours >= MIN_NEIGHBOURS) hearts.push_back(point);
  return hearts;
}

std::vector<Vector2Int> CellsToLight(const BigFireGrid& grid, Vector2Int middle, int range) {
  std::vector cells = grid.FireGridCellsInRange(middle, range);
  cells.insert(cells.begin(), middle);
  std::erase_if(cells, [&](Vector2Int cell) { return grid[cell].fuel <= MIN_FUEL || !grid[cell].hasRoad; });
  return cells;
}

std::optional<Vector2Int> GetPositionForBigFire(const BigFireGrid& grid) {
  const auto inPark = CellInBigPark(grid);
  return inPark ? inPark : CellAmidFuel(grid);
}

}  // namespace corvantis::BigParksFinder
