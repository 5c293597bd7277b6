/*
 * Turns grid cells into places on the loaded map. World cells are first shifted to the map's own
 * origin and checked against its size; only then can a cell's centre be computed and matched with
 * a district and a road.
 */
#include "incidents/locations/gridlocationprovider.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "core/math/gridfunctions.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "map/data/mapgrid.h"
#include "map/roads/navconnection.h"

namespace corvantis::GridLocationProvider {

using engine::Vector2Int;

std::optional<Vector2Int> CellInMapRange(const MapGrid& map, Vector2Int worldCell, int cellsPerTile) {
  // With 16 cells per tile and a map that starts at tile 100, world cell 1605 becomes map cell 5.
  // A map 2 tiles wide accepts cells 0 to 31.
  const Vector2Int cell{static_cast<int>(worldCell.x - map.topLeft.tx * cellsPerTile),
                        static_cast<int>(worldCell.y - map.topLeft.ty * cellsPerTile)};
  if (GridFunctions::ValidateCell(cell, map.gridSpanW * cellsPerTile, map.gridSpanH * cellsPerTile)) return cell;
  engine::Log(engine::Format("Skipping fire cell x:{0} y:{1}", worldCell.x, worldCell.y));
  return std::nullopt;
}

// The order is kept, but skipped cells leave no gap, so positions in the result needn't match
// those in the input.
std::vector<Vector2Int> FireCellsInMapRange(const MapGrid& map, const std::vector<Vector2Int>& worldCells) {
  std::vector<Vector2Int> cells;
  for (const Vector2Int worldCell : worldCells)
    if (const auto cell = CellInMapRange(map, worldCell, FIRE_CELLS_PER_TILE)) cells.push_back(*cell);
  return cells;
}

// Expects a cell that already counts from the map's first tile; a world cell must go through
// CellInMapRange first.
std::shared_ptr<Location> GetLocationBaseOnPosition(const CityArea& city, Vector2Int mapCell, float cellSize) {
  const engine::Vector3 centre = GridFunctions::GetCellCenter(mapCell, cellSize);
  const auto district = city.GetNearestDistrict(centre);
  const auto road = district->poi->GetClosestRoad(centre);
  const auto location = std::make_shared<Location>(district, centre, road);
  // An unnamed road leaves the address as the Location's constructor set it.
  if (road && !road->GetAddress().empty()) location->address = road->GetAddress();
  return location;
}

std::shared_ptr<Location> GetLocationBaseOnGridPosition(const CityArea& city, const MapGrid& map, Vector2Int worldCell,
                                                        float cellSize, int cellsPerTile) {
  const auto cell = CellInMapRange(map, worldCell, cellsPerTile);
  return cell ? GetLocationBaseOnPosition(city, *cell, cellSize) : nullptr;
}

}  // namespace corvantis::GridLocationProvider
