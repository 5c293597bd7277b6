/*
 * Turns the world cells that a module names into cells and places of the running city, and draws a
 * place where none of them fits. CellsOnMap does the filtering, AtFirstCell takes the first cell
 * left, and Choose falls back on InCity. The game is reached through GameManager::instance, so the
 * city has to be there before a call.
 */
#include "scenarios/events/eventplaces.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/citytilemap.h"
#include "city/location.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/locations/gridlocationprovider.h"

namespace corvantis::EventPlaces {
namespace {

// A coordinate of 0 counts as not given. A parameter with x = 3 and no y is a plain number, not a
// cell.
bool IsCell(const EventParam& parameter) { return parameter.x != 0 && parameter.y != 0; }

// Content names the figure, so it may be anything.
int CellNumber(float given) {
  // The range is tested before the cast, because casting a float that int can't hold is undefined.
  // A NaN fails the comparison and becomes -1 too.
  constexpr float CELLS_AROUND_THE_WORLD = (1 << MapGrid::ZOOM) * GridLocationProvider::FIRE_CELLS_PER_TILE;
  return given >= 0 && given < CELLS_AROUND_THE_WORLD ? static_cast<int>(given) : -1;
}

}  // namespace

std::vector<engine::Vector2Int> CellsOnMap(const std::vector<EventParam>& parameters) {
  std::vector<engine::Vector2Int> cells;
  for (const EventParam& parameter : parameters)
    if (IsCell(parameter)) cells.push_back({CellNumber(parameter.x), CellNumber(parameter.y)});
  return GridLocationProvider::FireCellsInMapRange(GameManager::instance->cityTileMap->grid, cells);
}

bool AreAllOffTheMap(const std::vector<EventParam>& parameters) {
  return std::ranges::any_of(parameters, IsCell) && CellsOnMap(parameters).empty();
}

float CellSize() {
  const MapGrid& map = GameManager::instance->cityTileMap->grid;
  // Measured along the width alone: a map 1200 units and 3 tiles wide, with 4 cells to a tile,
  // would give 1200 / 12 = 100.
  return map.WorldSize().x / static_cast<float>(map.gridSpanW * GridLocationProvider::FIRE_CELLS_PER_TILE);
}

std::shared_ptr<Location> AtCell(engine::Vector2Int mapCell) {
  return GridLocationProvider::GetLocationBaseOnPosition(*GameManager::instance->cityArea, mapCell, CellSize());
}

std::shared_ptr<Location> AtFirstCell(const std::vector<EventParam>& parameters) {
  const auto cells = CellsOnMap(parameters);
  return cells.empty() ? nullptr : AtCell(cells.front());
}

std::shared_ptr<Location> InCity(PoiType kind) {
  const CityArea& city = *GameManager::instance->cityArea;
  const auto place = city.GetPoiOfType(kind);
  // A place marked unknown counts as none. The road that replaces it is returned as it comes,
  // without this test.
  return place && !place->unknown ? place : city.GetPoiOfType(PoiType::ROAD);
}

std::shared_ptr<Location> Choose(const std::vector<EventParam>& parameters, PoiType kind) {
  const auto given = AtFirstCell(parameters);
  return given ? given : InCity(kind);
}

void PlaceCall(const std::string& callId, std::shared_ptr<Location> location) {
  GameManager::instance->incidentSpawner->locationCluster.insert_or_assign(callId, std::move(location));
}

}  // namespace corvantis::EventPlaces
