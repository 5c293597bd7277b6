// The grid's set-up, its questions and its edits. The step is in firespread.cpp.
#include "map/fire/bigfiregrid.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/collections/random.h"
#include "core/math/gridfunctions.h"
#include "map/data/minigriddata.h"
#include "map/paths/pathgraph.h"

namespace corvantis {
namespace {

template <class T>
T ValueOrNothing(const Array2D<T>& values, int x, int y) {
  // The arrays for energy and water may be smaller than the one for fuel, which sets the size of
  // the grid; what they lack counts as zero.
  return values.InBounds(x, y) ? values(x, y) : T{};
}

}  // namespace

BigFireGrid::BigFireGrid(const MinigridData& data, float cellSize, std::shared_ptr<PathGraph> roads)
    : cellSize_(cellSize),
      initialFuel_(ToMultidimensionalTransposedArray(data.fireFuel)),
      initialInitEnergy_(ToMultidimensionalTransposedArray(data.fireInitEnergy)),
      roads_(std::move(roads)) {
  cells_ = {initialFuel_.Width(), initialFuel_.Height()};
  // Must come before the loop below, which derives fireSafe from the fuel and energy that are
  // filled in here.
  ResetGrid();
  const auto water = ToMultidimensionalTransposedArray(data.hasWater);
  for (int y = 0; y < Height(); ++y)
    for (int x = 0; x < Width(); ++x) {
      FireCell& cell = cells_(x, y);
      cell.isWater = ValueOrNothing(water, x, y) != 0;
      // Cells in the last column and the last row are never fireSafe, whatever their fuel.
      cell.fireSafe = x < Width() - 1 && y < Height() - 1 && cell.fuel <= 0 && cell.initEnergy >= 0;
    }
  SortRoadNodes();
}

double BigFireGrid::SpreadingFire() { return Config::instance().devConfig.bigFire->propagationThreshold; }

// Leaves fire, isBurning, extinguish, counted and the list of burning cells alone, so fires go on
// with fresh fuel. PutOutAll is what ends them.
void BigFireGrid::ResetGrid() {
  for (int y = 0; y < Height(); ++y)
    for (int x = 0; x < Width(); ++x) {
      FireCell& cell = cells_(x, y);
      cell.fuel = initialFuel_(x, y);
      cell.initEnergy = ValueOrNothing(initialInitEnergy_, x, y);
      cell.burningSpawned = cell.somethingSpawned = false;
      cell.evacSpawnable = cell.fireSafe;
    }
}

// A counting sort that puts the nodes of each cell side by side in one array. Counts of 2, 0 and 1
// add up to 2, 2, 3 and 3; filling from the back turns them into 0, 2, 2 and 3, so the first cell
// owns entries 0 and 1, the second none and the third entry 2. The stored pointers lead into the
// graph's own nodes, which must stay where they are.
void BigFireGrid::SortRoadNodes() {
  const auto indexOf = [this](Cell cell) { return cell.y * Width() + cell.x; };
  firstRoadNodes_.assign(Width() * Height() + 1, 0);
  for (const CityPointNode& node : roads_->Nodes())
    if (const Cell cell = CellAt(node.position); Contains(cell)) {
      ++firstRoadNodes_[indexOf(cell)];
      // Only junctions count here, while the sorted list takes in every node. A cell can therefore
      // have road nodes and still not have hasRoad.
      cells_(cell.x, cell.y).hasRoad |= roads_->IndexOf(node) < roads_->JunctionCount();
    }
  // Each entry is its cell's end now, and moves to its beginning as the nodes are put in.
  std::partial_sum(firstRoadNodes_.begin(), firstRoadNodes_.end(), firstRoadNodes_.begin());
  roadNodes_.resize(firstRoadNodes_.back());
  for (CityPointNode& node : roads_->Nodes())
    if (const Cell cell = CellAt(node.position); Contains(cell)) roadNodes_[--firstRoadNodes_[indexOf(cell)]] = &node;
}

std::span<CityPointNode* const> BigFireGrid::RoadNodesOf(Cell cell) const {
  if (!Contains(cell)) return {};
  const int index = cell.y * Width() + cell.x;
  // The extra entry at the end gives the last cell its upper bound too.
  return {roadNodes_.begin() + firstRoadNodes_[index], roadNodes_.begin() + firstRoadNodes_[index + 1]};
}

void BigFireGrid::MarkBuilding(engine::Vector3 position) {
  // Cells that aren't fireSafe stay unmarked, since they can burn themselves.
  if (FireCell* cell = Find(CellAt(position))) cell->evacSpawnable = cell->fireSafe;
}

void BigFireGrid::MarkWater(Cell cell) {
  if (FireCell* found = Find(cell)) found->isWater = true;
}

bool BigFireGrid::Spreads(Cell cell) const {
  // Neighbours outside the grid read as NOTHING, which has no road, so the border needs no test of
  // its own.
  return (*this)[cell].fire >= SpreadingFire() && std::ranges::any_of(SIDES, [&](Cell side) {
           const FireCell& next = (*this)[cell + side];
           return next.hasRoad && next.fuel > 0 && !next.isBurning;
         });
}

bool BigFireGrid::HasWaterCell() const {
  for (int y = 0; y < Height(); ++y)
    for (int x = 0; x < Width(); ++x)
      if (cells_(x, y).isWater) return true;
  return false;
}

BigFireGrid::Cell BigFireGrid::VectorToGridIndex(engine::Vector2 point) const {
  // Rows grow as y falls: with cells of 100, the point (250, -130) lies in column 2, row 1.
  return {static_cast<int>(point.x / cellSize_), static_cast<int>(-point.y / cellSize_)};
}

BigFireGrid::Cell BigFireGrid::CellAt(engine::Vector3 position) const {
  return GridFunctions::GetCell(position, cellSize_);
}

engine::Vector3 BigFireGrid::CenterOf(Cell cell) const { return GridFunctions::GetCellCenter(cell, cellSize_); }

std::vector<BigFireGrid::Cell> BigFireGrid::FireGridCellsInRange(Cell cell, int range) const {
  return GridFunctions::GetCellsInRangeSorted(cell, range, Width(), Height());
}

const FireCell& BigFireGrid::operator[](Cell cell) const { return Contains(cell) ? cells_(cell.x, cell.y) : NOTHING; }

double BigFireGrid::GetMaxAdjacentFire(Cell cell) const {
  double most = 0;
  for (const Cell side : SIDES) most = std::max(most, (*this)[cell + side].fire);
  return most;
}

// Looks at the cell itself and all eight around it, diagonals included.
bool BigFireGrid::IsWaterAround(Cell cell) const {
  for (int y = -1; y <= 1; ++y)
    for (int x = -1; x <= 1; ++x)
      if ((*this)[cell + Cell{x, y}].isWater) return true;
  return false;
}

std::optional<engine::Vector3> BigFireGrid::RoadIn(Cell cell) const {
  const auto nodes = RoadNodesOf(cell);
  // The minimum of an empty range is undefined, so cells without nodes must leave here.
  if (nodes.empty()) return std::nullopt;
  const auto fromCenter = [center = CenterOf(cell)](const CityPointNode* node) {
    return (node->position - center).SquaredLength();
  };
  return std::ranges::min(nodes, {}, fromCenter)->position;
}

std::optional<engine::Vector3> BigFireGrid::FindWater(engine::Vector3 position, float maxDistance) const {
  const Cell start = CellAt(position);
  // Whoever already stands at the water stays where they are, even off the road.
  if (IsWaterAround(start)) return position;
  // Searches ring by ring: 260 metres with cells of 100 make 3 rings. The first match of a ring
  // wins, and as hasRoad comes from a node in the cell, RoadIn then has a point to return.
  for (int distance = 1; distance <= engine::RoundToInt(maxDistance / cellSize_); ++distance)
    for (const Cell cell : GridFunctions::GetCellsOnDistance(start, distance, Width(), Height()))
      if ((*this)[cell].hasRoad && !(*this)[cell].isBurning && IsWaterAround(cell)) return RoadIn(cell);
  return std::nullopt;
}

std::optional<BigFireGrid::Cell> BigFireGrid::FindSafeCell(engine::Vector3 position, int maxRange,
                                                           std::span<const Cell> ignored) const {
  // Goes outwards and stops at the first ring with a suitable cell, then picks one of that ring at
  // random. A ring is judged by its road nodes, so a street without a junction will do.
  for (int distance = 1; distance <= maxRange; ++distance) {
    std::vector<Cell> ring = GridFunctions::GetCellsOnDistance(CellAt(position), distance, Width(), Height());
    std::erase_if(ring, [&](Cell cell) {
      return (*this)[cell].fire > 0 || RoadNodesOf(cell).empty() || std::ranges::count(ignored, cell) > 0;
    });
    if (!ring.empty()) return RandomElement(ring);
  }
  return std::nullopt;
}

// A breadth-first search in which each step adds one ring. On open ground the count goes from 1 to
// 5 to 13. The start counts even if it is fireSafe itself.
int BigFireGrid::CountReachableCells(Cell start) const {
  std::set<std::pair<int, int>> seen{{start.x, start.y}};
  std::vector<Cell> reached{start};
  size_t next = 0;
  for (int step = 0; step < Config::instance().devConfig.bigFire->amountOfGridToCheckPotential; ++step)
    for (const size_t front = reached.size(); next < front; ++next)
      for (const Cell side : SIDES)
        if (const Cell to = reached[next] + side;
            Contains(to) && !(*this)[to].fireSafe && seen.emplace(to.x, to.y).second)
          reached.push_back(to);
  ReachableCounted(reached);
  return static_cast<int>(reached.size());
}

BigFireGrid::Cell BigFireGrid::MostFlammableCell() const {
  const auto flammability = [this](Cell cell) {
    const FireCell& state = (*this)[cell];
    // Burning and burnt cells have no ignition energy above zero, so they score nothing and
    // division by zero can't happen.
    return state.hasRoad && state.initEnergy > 0 ? state.fuel / state.initEnergy : 0;
  };
  Cell best;
  double most = 0;
  for (int y = 0; y < Height(); ++y)
    for (int x = 0; x < Width(); ++x) {
      double around = 0;
      for (const Cell side : SIDES) around += flammability(Cell{x, y} + side);
      // Multiplying by the cell's own value rules out places that can't burn themselves: a ratio
      // of 2 beside neighbours of 1 and 3 scores 8. On a tie the first in row order stays, and
      // without a score above 0 the result is a default Cell.
      if (const double score = around * flammability({x, y}); score > most) most = score, best = {x, y};
    }
  return best;
}

void BigFireGrid::Ignite(Cell cell, double fire) {
  FireCell* found = Find(cell);
  if (!found) return;
  found->initEnergy = 0;
  // Never weakens a fire that is already larger. It is set before SetBurning, so that listeners of
  // CellIgnited see it.
  found->fire = std::max(found->fire, fire);
  SetBurning(cell, true);
}

// A cell that goes out is left in the list for the caller to remove.
void BigFireGrid::SetBurning(Cell cell, bool isBurning) {
  // Not checked against the grid, so callers pass only cells that Find has accepted or that are in
  // the burning list.
  FireCell& state = cells_(cell.x, cell.y);
  // Acts only on a change. This keeps a cell from entering the list twice and from announcing its
  // ignition again while it burns.
  if (std::exchange(state.isBurning, isBurning) == isBurning) return;
  // The setting matters only for blocking. Nodes are always freed when a fire goes out, so
  // switching it off during a fire leaves no street closed.
  if (!isBurning || Config::instance().devConfig.bigFire->affectRoadGraph)
    for (CityPointNode* node : RoadNodesOf(cell)) node->walkable = !isBurning;
  if (!isBurning) {
    state.fire = 0;
    return;
  }
  burningTiles_.push_back(cell);
  CellIgnited(cell);
}

void BigFireGrid::MarkSomethingSpawned(Cell cell) {
  if (FireCell* found = Find(cell)) found->somethingSpawned = true;
}

void BigFireGrid::PutOutAll() {
  // The list is emptied first, which is the removal that SetBurning leaves to its caller.
  for (const Cell cell : std::exchange(burningTiles_, {})) SetBurning(cell, false);
}

void BigFireGrid::DecreaseFire(Cell cell, double amount) {
  // Only lowers the value. The cell goes on burning until the next UpdateFire finds it below the
  // extinction threshold.
  if (FireCell* found = Find(cell)) found->fire = std::max(found->fire - amount, 0.0);
}

void BigFireGrid::IncreaseInitEnergy(Cell cell, double amount) {
  // A cell that has burned stands at or just below zero and would relight at the next heat. What
  // is added here must be used up first.
  if (FireCell* found = Find(cell)) found->initEnergy += amount;
}

void BigFireGrid::AddFuel(Cell cell, double amount) {
  if (FireCell* found = Find(cell)) found->fuel += amount;
}

void BigFireGrid::ChangeExtinguishing(Cell cell, int by) {
  // Nothing stops the count at zero, so each start must be matched by one stop.
  if (FireCell* found = Find(cell)) found->extinguish += by, ExtinguishingChanged(cell);
}

bool BigFireGrid::CountAsBurned(Cell cell) {
  FireCell* found = Find(cell);
  // ResetGrid doesn't clear the mark, and cells outside the grid never count.
  return found && !std::exchange(found->counted, true);
}

}  // namespace corvantis
