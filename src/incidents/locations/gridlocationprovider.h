// Places by the cells of a grid over the map. World cells count from the origin of the tile numbers, as content names
// them; map cells from the loaded map's first tile.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class CityArea;
class Location;
struct MapGrid;

namespace GridLocationProvider {

inline constexpr int FIRE_CELLS_PER_TILE = 16;

// Cells outside the map are logged and left out.
std::optional<engine::Vector2Int> CellInMapRange(const MapGrid& map, engine::Vector2Int worldCell, int cellsPerTile);
std::vector<engine::Vector2Int> FireCellsInMapRange(const MapGrid& map,
                                                    const std::vector<engine::Vector2Int>& worldCells);

// At the cell's centre; outside all districts it counts to the first.
std::shared_ptr<Location> GetLocationBaseOnPosition(const CityArea& city, engine::Vector2Int mapCell, float cellSize);
// Null outside the map.
std::shared_ptr<Location> GetLocationBaseOnGridPosition(const CityArea& city, const MapGrid& map,
                                                        engine::Vector2Int worldCell, float cellSize, int cellsPerTile);

}  // namespace GridLocationProvider
}  // namespace corvantis
