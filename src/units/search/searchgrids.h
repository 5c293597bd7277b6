// The square cells in which the city is searched, and the searches that run in them.
#pragma once
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "core/update/updatable.h"
#include "engine/base/math.h"

namespace corvantis {

class CityTileMap;
class Search;
class Unit;

class SearchGrids final : public Updatable {
 public:
  using Cell = engine::Vector2Int;  // (0, 0) is the map's north-west corner
  using Units = std::vector<engine::Ref<Unit>>;

  void Init(const CityTileMap& city);

  float GridSize() const { return gridSize_; }  // a cell's side
  Cell CellAt(engine::Vector3 position) const;
  engine::Vector3 CenterOf(Cell cell) const;
  // Those with a road in the square of this side, column by column. Without any, which is logged with the type of the
  // incident, the marker's own, if that is on the map.
  std::vector<Cell> GetCellsForIncident(int searchArea, engine::Vector3 marker, std::string_view incidentId) const;
  // In the cell, or else the nearest to it.
  engine::Vector3 RoadPositionFor(Cell cell) const;

  // Who was there when the searches were last worked.
  const Units& UnitsInGrid(Cell cell) const;

  std::vector<engine::Ref<Search>> searches;  // the running ones
  engine::Ref<Search> activeSearch;           // the one that began or was clicked last

 private:
  using Key = std::pair<int, int>;
  void CustomUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }
  void LocateUnits();

  int gridWidth_ = 0, gridHeight_ = 0;
  float gridSize_ = 1;
  std::map<Key, engine::Vector3> positionByIndex_;  // the first junction of each cell that has one
  std::map<Key, Units> unitsByIndex_;
};

}  // namespace corvantis
