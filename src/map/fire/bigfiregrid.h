// The cells on which the city fire burns, and how it passes from one to the next. It knows nothing of scenes or units.
#pragma once
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "core/collections/array2d.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "map/fire/firecell.h"
#include "map/fire/firecurves.h"

namespace corvantis {

class PathGraph;
struct CityPointNode;
struct MinigridData;

struct FireWeather {
  float precipitation = 0;  // mm/h
  float windSpeed = 0;      // m/s
  float windDir = 0;        // degrees; 0 drives the fire north, 90 east
};

class BigFireGrid {
 public:
  using Cell = engine::Vector2Int;
  static constexpr int ZOOM = 18;  // of map tiles that are as large as a cell
  static constexpr FireCell NOTHING{};
  static constexpr Cell SIDES[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};  // east, west, south, north

  // The cell there in the running game's city; an empty one where no city fire is possible.
  static const FireCell& InCity(engine::Vector3 position) { return current ? current->At(position) : NOTHING; }
  static inline const BigFireGrid* current = nullptr;
  // From which on a cell's fire passes to its neighbours.
  static double SpreadingFire();

  BigFireGrid(const MinigridData& data, float cellSize, std::shared_ptr<PathGraph> roads);
  void MarkBuilding(engine::Vector3 position);
  void MarkWater(Cell cell);

  int Width() const { return cells_.Width(); }
  int Height() const { return cells_.Height(); }
  float CellSize() const { return cellSize_; }
  bool Contains(Cell cell) const { return cells_.InBounds(cell.x, cell.y); }
  Cell CellAt(engine::Vector3 position) const;
  // For a point on the map's plane.
  Cell VectorToGridIndex(engine::Vector2 point) const;
  engine::Vector3 CenterOf(Cell cell) const;
  // So many steps around the cell, without it. The nearest come first.
  std::vector<Cell> FireGridCellsInRange(Cell cell, int range) const;

  // Outside the grid there is nothing: no fire, no fuel, no road.
  const FireCell& operator[](Cell cell) const;
  const FireCell& At(engine::Vector3 position) const { return (*this)[CellAt(position)]; }
  // In the order in which they caught fire.
  const std::vector<Cell>& BurningTiles() const { return burningTiles_; }
  double GetMaxAdjacentFire(Cell cell) const;
  // Whether its fire could light another cell.
  bool Spreads(Cell cell) const;
  bool HasWaterCell() const;
  bool IsWaterAround(Cell cell) const;
  // The point of a road nearest to its middle; none where it has no road.
  std::optional<engine::Vector3> RoadIn(Cell cell) const;
  // On a road at the nearest shore.
  std::optional<engine::Vector3> FindWater(engine::Vector3 position, float maxDistance) const;
  // One of the nearest with a road and without fire, other than the position's own.
  std::optional<Cell> FindSafeCell(engine::Vector3 position, int maxRange, std::span<const Cell> ignored) const;
  // The cell and those with fuel that a fire could reach from it in a few steps.
  int CountReachableCells(Cell start) const;
  engine::Event<const std::vector<Cell>&> ReachableCounted;
  // Where a fire would spread best.
  Cell MostFlammableCell() const;

  // These ignore cells outside the grid.
  void Ignite(Cell cell, double fire);
  void DecreaseFire(Cell cell, double amount);
  void IncreaseInitEnergy(Cell cell, double amount);
  void AddFuel(Cell cell, double amount);
  void StartExtinguishingCell(Cell cell) { ChangeExtinguishing(cell, 1); }
  void StopExtinguishingCell(Cell cell) { ChangeExtinguishing(cell, -1); }
  void MarkSomethingSpawned(Cell cell);
  // True the first time.
  bool CountAsBurned(Cell cell);
  void PutOutAll();

  // Fuel and ignition energy are as at the start, also in cells that burn.
  void ResetGrid();

  void UpdateFire(double gameSeconds, const FireWeather& weather);
  bool fireSpreadingStopped = false;  // fires neither spread nor feed, but can be put out

  engine::Event<Cell> CellIgnited, ExtinguishingChanged;
  // After the step, and once for each cell: heat has come near a building, or reached a street without fuel.
  engine::Event<Cell> BuildingThreatened, StreetScorched;

 private:
  FireCell* Find(Cell cell) { return Contains(cell) ? &cells_(cell.x, cell.y) : nullptr; }
  void SortRoadNodes();
  std::span<CityPointNode* const> RoadNodesOf(Cell cell) const;
  void SetBurning(Cell cell, bool isBurning);
  void ChangeExtinguishing(Cell cell, int by);
  void TransferEnergy(Cell cell, double energy);
  void BurnFuel(FireCell& cell, double fireBefore, double gameSeconds) const;

  float cellSize_;
  FireCurves curves_;
  Array2D<FireCell> cells_;
  Array2D<double> initialFuel_, initialInitEnergy_;
  std::shared_ptr<PathGraph> roads_;
  std::vector<CityPointNode*> roadNodes_;  // cell by cell, row by row
  std::vector<int> firstRoadNodes_;        // of each cell, and the end
  std::vector<Cell> burningTiles_;
  std::vector<Cell> threatened_, scorched_;  // in this step
};

}  // namespace corvantis
