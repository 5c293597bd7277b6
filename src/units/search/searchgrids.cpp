#include "units/search/searchgrids.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "city/citytilemap.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "core/math/gridfunctions.h"
#include "engine/base/guarded.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "map/roads/roadgraph.h"
#include "units/map/unit.h"
#include "units/search/search.h"

namespace corvantis {

void SearchGrids::Init(const CityTileMap& city) {
  const int cellsPerTile = Config::instance().devConfig.cityGeometry->cellsPerTile;
  gridWidth_ = city.grid.gridSpanW * cellsPerTile;
  gridHeight_ = city.grid.gridSpanH * cellsPerTile;
  gridSize_ = city.grid.WorldSize().x / static_cast<float>(gridWidth_);
  for (const NavNode& node : city.roadGraph->GetNavNodes()) {
    const Cell cell = CellAt(node.position);
    if (GridFunctions::ValidateCell(cell, gridWidth_, gridHeight_))
      positionByIndex_.insert({{cell.x, cell.y}, node.position});
  }
  GameManager::instance->SceneAdded.Add(this, [this](Scene& scene) { Search::CheckSearch(scene, *this); });
  GameManager::instance->SceneClicked.Add(this,
                                          [this](Scene& scene, const SceneClick&) { activeSearch = scene.search; });
}

SearchGrids::Cell SearchGrids::CellAt(engine::Vector3 position) const {
  return GridFunctions::GetCellWithoutBounds(position, gridSize_);
}

engine::Vector3 SearchGrids::CenterOf(Cell cell) const { return GridFunctions::GetCellCenter(cell, gridSize_); }

std::vector<SearchGrids::Cell> SearchGrids::GetCellsForIncident(int searchArea, engine::Vector3 marker,
                                                                std::string_view incidentId) const {
  const Cell own = CellAt(marker), first{own.x - searchArea / 2, own.y - searchArea / 2};
  std::vector<Cell> cells;
  for (int x = std::max(first.x, 0); x < std::min(first.x + searchArea, gridWidth_); ++x)
    for (int y = std::max(first.y, 0); y < std::min(first.y + searchArea, gridHeight_); ++y)
      if (positionByIndex_.contains({x, y})) cells.push_back({x, y});
  if (!cells.empty() || !GridFunctions::ValidateCell(own, gridWidth_, gridHeight_)) return cells;
  engine::LogError(
      engine::Format("There is no road for any search grid, creating search grid under sceneMarker: {0}", incidentId));
  return {own};
}

engine::Vector3 SearchGrids::RoadPositionFor(Cell cell) const {
  if (const auto own = positionByIndex_.find({cell.x, cell.y}); own != positionByIndex_.end()) return own->second;
  const auto distance = [center = CenterOf(cell)](const auto& entry) { return Distance(entry.second, center); };
  return std::ranges::min_element(positionByIndex_, {}, distance)->second;
}

const SearchGrids::Units& SearchGrids::UnitsInGrid(Cell cell) const {
  static const Units nobody;
  const auto found = unitsByIndex_.find({cell.x, cell.y});
  return found == unitsByIndex_.end() ? nobody : found->second;
}

void SearchGrids::LocateUnits() {
  unitsByIndex_.clear();
  for (Unit* unit : GameManager::instance->unitList) {
    const Cell cell = CellAt(unit->Position());
    unitsByIndex_[{cell.x, cell.y}].push_back(unit);
  }
}

// A search that finds its target runs scripts, which may begin and end others.
void SearchGrids::CustomUpdate() {
  if (searches.empty()) return;
  LocateUnits();
  for (const auto& search : std::vector(searches))
    if (search) engine::Guarded([&] { search->Work(TimeController::GameTimeDelta()); });
}

}  // namespace corvantis
