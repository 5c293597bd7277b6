// Where a city fire would be worth its name.
#pragma once
#include <optional>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class BigFireGrid;

namespace BigParksFinder {

// The points that lie deep inside a big park, the deepest first.
std::vector<engine::Vector3> HeartsOfParks(std::vector<engine::Vector3> parkPoints);

// Those up to so many steps from the middle that have fuel and that engines can get to, the nearest first.
std::vector<engine::Vector2Int> CellsToLight(const BigFireGrid& grid, engine::Vector2Int middle, int range);
// In one of the running game's big parks; in a city without any, where there is much to burn.
std::optional<engine::Vector2Int> GetPositionForBigFire(const BigFireGrid& grid);

}  // namespace BigParksFinder
}  // namespace corvantis
