/*
 * Divides grid cells among seeds, fits the division to whole blocks and draws its outlines.
 * Regions are one number a cell: the position of a seed, or NO_REGION. GrowRegions makes them,
 * KeepBlocksWhole rewrites them, TraceBorders walks the sides between unlike cells, and RingsOf
 * joins the lines of one region. The two that write regions end with MendCorners, so that a seed
 * always holds its own cell.
 */
#include "citydata/regions.h"

#include <algorithm>
#include <array>
#include <map>
#include <queue>
#include <tuple>

#include "citydata/lines.h"

namespace citydata {
namespace {

// The order matters: the first four share a side and the last four a corner. TraceBorders also
// uses the first four as directions east, south, west and north, where (d + 2) % 4 turns around.
constexpr std::array<std::pair<int, int>, 8> NEIGHBOURS = {
    {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}}};

constexpr int LARGEST_BLOCK = 2000;  // cells: about 0.3 square kilometres

// From these cells on, neighbours that belong to none join their region where it accepts them.
template <class Accepts>
void Spread(const Grid& grid, std::vector<int> front, std::vector<int>& regions, const Accepts& accepts) {
  // Goes by index because push_back may move the vector while it is being walked. Cells are taken
  // in the order they were reached, so fewer steps win, and a cell once given is not given again.
  for (size_t done = 0; done < front.size(); ++done)
    for (size_t i = 0; i < 4; ++i) {
      const int cell = front[done];
      const int x = cell % grid.width + NEIGHBOURS[i].first, y = cell / grid.width + NEIGHBOURS[i].second;
      if (!grid.Has(x, y)) continue;
      const int next = grid.Index(x, y);
      if (regions[next] != NO_REGION || !accepts(next, regions[cell])) continue;
      regions[next] = regions[cell];
      front.push_back(next);
    }
}

std::vector<int> CellsOfAny(const std::vector<int>& regions) {
  std::vector<int> cells;
  for (int cell = 0; cell < std::ssize(regions); ++cell)
    if (regions[cell] != NO_REGION) cells.push_back(cell);
  return cells;
}

bool TouchesACorner(const Grid& grid, int cell, const std::vector<int>& regions) {
  return std::any_of(NEIGHBOURS.begin() + 4, NEIGHBOURS.end(), [&](const std::pair<int, int>& by) {
    const int x = cell % grid.width + by.first, y = cell / grid.width + by.second;
    return grid.Has(x, y) && regions[grid.Index(x, y)] != NO_REGION;
  });
}

// Cells that touch their region at a corner only would tear its outline apart: they go to a region that
// they share a side with, if any. Islands stay whole.
void MendCorners(const Grid& grid, const std::vector<int>& seeds, std::vector<int>& regions) {
  // Three passes: what hangs together with its seed by sides, then leftovers that can be reached
  // from there by sides, whatever region they had, and last the islands.
  std::vector<int> mended(regions.size(), NO_REGION);
  for (size_t i = 0; i < seeds.size(); ++i) mended[seeds[i]] = static_cast<int>(i);
  Spread(grid, seeds, mended, [&](int cell, int region) { return regions[cell] == region; });
  Spread(grid, CellsOfAny(mended), mended, [&](int cell, int) { return regions[cell] != NO_REGION; });
  // A copy, since mended goes on changing: tested against that, the first cells of an island would
  // shut out the ones diagonal to them.
  const std::vector<int> mainland = mended;
  const auto isIsland = [&](int cell, int) {
    return regions[cell] != NO_REGION && !TouchesACorner(grid, cell, mainland);
  };
  for (const int cell : CellsOfAny(regions)) {
    // Leftovers that meet the mainland at a corner are no island and end without a region. An
    // island goes as a whole to the region of its first cell.
    if (mended[cell] != NO_REGION || !isIsland(cell, NO_REGION)) continue;
    mended[cell] = regions[cell];
    Spread(grid, {cell}, mended, isIsland);
  }
  regions = std::move(mended);
}

// The number of the block that each cell lies in. Cells on the lines lie in none.
std::vector<int> NumberBlocks(const Grid& grid, const std::vector<Path>& lines, const std::vector<int>& regions) {
  std::vector<bool> isFree(regions.size());
  for (const int cell : CellsOfAny(regions)) isFree[cell] = true;
  for (const Path& line : lines) grid.VisitLine(line, [&](int cell) { isFree[cell] = false; });
  std::vector<int> blocks(regions.size(), NO_REGION);
  // Each free cell without a number starts a new block and floods it by sides only, so a line
  // parts two blocks even where its cells meet just at corners.
  for (int cell = 0, count = 0; cell < grid.Count(); ++cell) {
    if (!isFree[cell] || blocks[cell] != NO_REGION) continue;
    blocks[cell] = count++;
    Spread(grid, {cell}, blocks, [&](int next, int) { return isFree[next]; });
  }
  return blocks;
}

}  // namespace

std::vector<int> GrowRegions(const Grid& grid, const std::vector<uint16_t>& costs, const std::vector<int>& seeds) {
  struct Step {
    uint32_t cost;
    int cell, region;
    // Equal costs are settled by the cell number, so that the order does not hang on the queue.
    bool operator>(const Step& o) const { return std::tie(cost, cell) > std::tie(o.cost, o.cell); }
  };
  std::vector<int> regions(costs.size(), NO_REGION);
  std::vector<uint32_t> reached(costs.size(), UINT32_MAX);
  std::priority_queue<Step, std::vector<Step>, std::greater<>> front;
  // All seeds come out before other cells, because a step costs at least 2.
  for (size_t i = 0; i < seeds.size(); ++i) front.push({0, seeds[i], static_cast<int>(i)});
  while (!front.empty()) {
    const Step step = front.top();
    front.pop();
    // A cell can wait in the queue several times. Its cheapest entry comes out first and the later
    // ones are dropped here.
    if (regions[step.cell] != NO_REGION) continue;
    regions[step.cell] = step.region;
    const int x = step.cell % grid.width, y = step.cell / grid.width;
    for (size_t i = 0; i < NEIGHBOURS.size(); ++i) {
      const auto [dx, dy] = NEIGHBOURS[i];
      if (!grid.Has(x + dx, y + dy)) continue;
      const int next = grid.Index(x + dx, y + dy);
      if (!costs[next] || regions[next] != NO_REGION) continue;
      // Sides count 2 and diagonals 3, whole numbers close to 1 and 1.41: at cost 10, a step is 20
      // or 30.
      uint32_t cost = 2u * costs[next];
      // Diagonal steps must not slip between the cells of a barrier.
      if (dx && dy) cost = 3u * std::max({costs[next], costs[grid.Index(x + dx, y)], costs[grid.Index(x, y + dy)]});
      if (step.cost + cost >= reached[next]) continue;
      reached[next] = step.cost + cost;
      front.push({reached[next], next, step.region});
    }
  }
  MendCorners(grid, seeds, regions);
  return regions;
}

void KeepBlocksWhole(const Grid& grid, const std::vector<Path>& lines, const std::vector<int>& seeds,
                     std::vector<int>& regions) {
  const std::vector<int> blocks = NumberBlocks(grid, lines, regions), cells = CellsOfAny(blocks);
  // Cells by block and then by region. There are never more blocks than cells, so this size is
  // enough.
  std::vector<std::map<int, int>> shares(blocks.size());
  std::vector<int> sizes(blocks.size());
  for (const int cell : cells) ++shares[blocks[cell]][regions[cell]], ++sizes[blocks[cell]];
  // The bonus outweighs all cells that others can have in a block small enough to be given away.
  // With 250 cells of region 4 and 50 of region 7, a seed of 7 makes it 2050 to 250.
  for (size_t i = 0; i < seeds.size(); ++i)
    if (blocks[seeds[i]] != NO_REGION) shares[blocks[seeds[i]]][static_cast<int>(i)] += LARGEST_BLOCK;

  std::vector<int> settled(regions.size(), NO_REGION);
  for (const int cell : cells) {
    // On a tie the lowest region number wins, as the map is sorted and max_element keeps the
    // first.
    const auto& share = shares[blocks[cell]];
    const bool isOpenLand = sizes[blocks[cell]] > LARGEST_BLOCK;
    settled[cell] =
        isOpenLand ? regions[cell] : std::ranges::max_element(share, {}, &std::pair<const int, int>::second)->first;
  }
  // Cells on the lines lie in no block, so they take the region that reaches them first. Those
  // that had none before stay without.
  Spread(grid, cells, settled, [&](int cell, int) { return regions[cell] != NO_REGION; });
  // A block with two seeds went to one region; this gives the other its seed cell back.
  MendCorners(grid, seeds, settled);
  regions = std::move(settled);
}

std::vector<Border> TraceBorders(const Grid& grid, const std::vector<int>& regions) {
  // Outside the grid counts as NO_REGION, so the edge of the grid becomes a border like any other.
  const auto region = [&](int x, int y) { return grid.Has(x, y) ? regions[grid.Index(x, y)] : NO_REGION; };
  // The sides that leave a corner to the east, south, west and north: the regions to their left and right.
  const auto side = [&](int x, int y, int direction) -> std::pair<int, int> {
    // As y grows to the south, the way east from corner (x, y) has cell (x, y - 1) on its left and
    // (x, y) on its right.
    switch (direction) {
      case 0:
        return {region(x, y - 1), region(x, y)};
      case 1:
        return {region(x, y), region(x - 1, y)};
      case 2:
        return {region(x - 1, y), region(x - 1, y - 1)};
      default:
        return {region(x - 1, y - 1), region(x, y - 1)};
    }
  };
  const auto differs = [&](int x, int y, int direction) {
    const auto [left, right] = side(x, y, direction);
    return left != right;
  };
  const int columns = grid.width + 1;
  // One bit for each direction at each corner. A side is marked from both ends, bit 0 here and bit
  // 2 at the next corner if it runs east, so that it is not traced again backwards.
  std::vector<uint8_t> done(columns * (grid.height + 1), 0);
  std::vector<Border> borders;
  const auto follow = [&](int x, int y, int direction) {
    // Taken once for the whole line: at a corner where just two sides part regions, the same two
    // regions go on.
    const auto [left, right] = side(x, y, direction);
    Border border{left, right, {grid.Corner(x, y)}};
    const int startX = x, startY = y;
    while (true) {
      done[y * columns + x] |= 1 << direction;
      x += NEIGHBOURS[direction].first, y += NEIGHBOURS[direction].second;
      done[y * columns + x] |= 1 << (direction + 2) % 4;
      border.line.push_back(grid.Corner(x, y));
      int ways = 0, next = -1;
      for (int d = 0; d < 4; ++d) {
        if (!differs(x, y, d)) continue;
        ++ways;
        if (d != (direction + 2) % 4) next = d;
      }
      // Ends at a corner where three or four borders meet, or back at the start.
      if (ways != 2 || (x == startX && y == startY)) break;
      direction = next;
    }
    borders.push_back(std::move(border));
  };
  const auto visit = [&](bool rings) {
    for (int y = 0; y <= grid.height; ++y)
      for (int x = 0; x <= grid.width; ++x) {
        int ways = 0;
        for (int d = 0; d < 4; ++d) ways += differs(x, y, d);
        if (!rings && ways < 3) continue;
        for (int d = 0; d < 4; ++d)
          if (differs(x, y, d) && !(done[y * columns + x] & 1 << d)) follow(x, y, d);
      }
  };
  // Lines between meeting points must come first. What is left then are rings that meet nothing,
  // which may start anywhere; the other way round, a line could start in its middle and be torn in
  // two.
  visit(false);
  visit(true);
  return borders;
}

Paths RingsOf(int region, const std::vector<Border>& borders) {
  Paths rings;
  std::vector<Path> open;
  for (const Border& border : borders) {
    if (border.left == border.right || (border.left != region && border.right != region)) continue;
    Path line = border.line;
    // With the region on the left of every line, the end of one is the start of the next. Outer
    // rings and holes then run in opposite directions.
    if (border.right == region) std::reverse(line.begin(), line.end());
    if (IsClosed(border.line)) {
      line.pop_back();
      rings.push_back(std::move(line));
    } else {
      open.push_back(std::move(line));
    }
  }
  while (!open.empty()) {
    Path ring = std::move(open.back());
    open.pop_back();
    while (ring.front() != ring.back()) {
      const auto next = std::find_if(open.begin(), open.end(), [&](const Path& l) { return l.front() == ring.back(); });
      if (next == open.end()) break;
      // The first point is left out because the ring already ends with it.
      ring.insert(ring.end(), next->begin() + 1, next->end());
      open.erase(next);
    }
    ring.pop_back();
    rings.push_back(std::move(ring));
  }
  return rings;
}

}  // namespace citydata
