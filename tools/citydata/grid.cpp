/*
 * Maps points of the plane to numbered square cells and walks the cells that a line, a circle or a
 * set of rings covers. OverTiles fixes the origin, cell size and extent, which the other methods
 * only read. Column and Row may give numbers beyond the grid, so IndexAt and the visitors check or
 * clamp them before they form an index.
 */
#include "citydata/grid.h"

#include <algorithm>
#include <cmath>

namespace citydata {
namespace {

// Rounds down below zero too, where plain division rounds towards it: with b = 256, -1 gives -1
// and not 0. Needs b > 0.
int64_t FloorDivide(int64_t a, int64_t b) { return a >= 0 ? a / b : -((-a + b - 1) / b); }

}  // namespace

Grid Grid::OverTiles(const Box& box, int cellsPerTile) {
  Grid grid;
  const int64_t left = FloorDivide(box.min.X, TILE_SIZE), top = FloorDivide(box.min.Y, TILE_SIZE);
  grid.origin = {left * TILE_SIZE, top * TILE_SIZE};
  grid.cellSize = TILE_SIZE / cellsPerTile;
  grid.width = static_cast<int>(FloorDivide(box.max.X, TILE_SIZE) - left + 1) * cellsPerTile;
  grid.height = static_cast<int>(FloorDivide(box.max.Y, TILE_SIZE) - top + 1) * cellsPerTile;
  return grid;
}

int Grid::Column(int64_t x) const { return static_cast<int>(FloorDivide(x - origin.X, cellSize)); }
int Grid::Row(int64_t y) const { return static_cast<int>(FloorDivide(y - origin.Y, cellSize)); }

int Grid::IndexAt(Point p) const {
  const int x = Column(p.X), y = Row(p.Y);
  return Has(x, y) ? Index(x, y) : -1;
}

Point Grid::Center(int index) const {
  const Point corner = Corner(index % width, index / width);
  return {corner.X + cellSize / 2, corner.Y + cellSize / 2};
}

void Grid::VisitLine(const Path& line, const Visitor& visit) const {
  for (size_t i = 1; i < line.size(); ++i) {
    int x = Column(line[i - 1].X), y = Row(line[i - 1].Y);
    const int endX = Column(line[i].X), endY = Row(line[i].Y);
    const int dx = std::abs(endX - x), dy = -std::abs(endY - y);
    const int stepX = x < endX ? 1 : -1, stepY = y < endY ? 1 : -1;
    // Bresenham's steps, with dy negative. From (0, 0) to (2, 1) the error starts at 1 and the
    // cells are (0, 0), (1, 1) and (2, 1). Cells outside are walked through but not reported, and
    // a cell where two segments meet is visited twice.
    for (int error = dx + dy;;) {
      if (Has(x, y)) visit(Index(x, y));
      if (x == endX && y == endY) break;
      const int doubled = 2 * error;
      if (doubled >= dy) error += dy, x += stepX;
      if (doubled <= dx) error += dx, y += stepY;
    }
  }
}

void Grid::VisitAround(Point at, double meters, const Visitor& visit) const {
  const double reach = meters / GroundMeters(at);
  const int range = static_cast<int>(reach / cellSize) + 1;
  const int x = Column(at.X), y = Row(at.Y);
  for (int j = -range; j <= range; ++j)
    for (int i = -range; i <= range; ++i)
      if (Has(x + i, y + j) && std::hypot(i, j) * cellSize <= reach) visit(Index(x + i, y + j));
}

void Grid::VisitArea(const Paths& rings, const Visitor& visit) const {
  Box box;
  box.Add(rings);
  const int first = std::max(0, Row(box.min.Y)), last = std::min(height - 1, Row(box.max.Y));
  std::vector<double> crossings;
  for (int y = first; y <= last; ++y) {
    const double middle = origin.Y + (y + 0.5) * cellSize;
    crossings.clear();
    for (const Path& ring : rings)
      for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++) {
        const Point a = ring[j], b = ring[i];
        // Only one side of the comparison includes equality, so a corner right on the middle keeps
        // the crossings even, and a level edge never gets to the division.
        if ((a.Y > middle) != (b.Y > middle)) crossings.push_back(a.X + (middle - a.Y) * (b.X - a.X) / (b.Y - a.Y));
      }
    std::sort(crossings.begin(), crossings.end());
    for (size_t i = 0; i + 1 < crossings.size(); i += 2) {
      // The first column whose centre is at or right of x. With origin 0, cells of 8 and crossings
      // at 4 and 20, columns 0 and 1 are visited, but not 2, whose centre is at 20.
      const auto column = [&](double x) { return static_cast<int>(std::ceil((x - origin.X) / cellSize - 0.5)); };
      for (int x = std::max(0, column(crossings[i])); x < std::min(width, column(crossings[i + 1])); ++x)
        visit(Index(x, y));
    }
  }
}

}  // namespace citydata
