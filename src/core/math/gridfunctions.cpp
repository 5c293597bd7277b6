/*
 * Converts between positions and cells, and lists the cells around one. Rows grow as z falls, so
 * the sign of z is turned in both directions. The listing methods walk without regard to the edges
 * and put each cell through Cells, which drops those outside the grid; the order of the walk is
 * the order of the result.
 */
#include "core/math/gridfunctions.h"

#include "engine/base/log.h"

namespace corvantis {
namespace {

using engine::Vector2Int;
using engine::Vector3;

class Cells {
 public:
  Cells(int gridSpanW, int gridSpanH) : width_(gridSpanW), height_(gridSpanH) {}

  void Add(Vector2Int cell) {
    if (GridFunctions::ValidateCell(cell, width_, height_)) cells_.push_back(cell);
  }
  // The up to four cells that lie this far from the start in columns and rows: west before east, south before north.
  void AddAround(Vector2Int start, int columns, int rows) {
    for (int x : {start.x - columns, start.x + columns}) {
      Add({x, start.y + rows});
      // With no rows between them, the southern and northern cells are one and the same, and it
      // must not be listed twice. The break below does this for the columns.
      if (rows) Add({x, start.y - rows});
      if (!columns) break;
    }
  }
  // Moves the list out, so it comes last.
  std::vector<Vector2Int> Take() { return std::move(cells_); }

 private:
  int width_, height_;
  std::vector<Vector2Int> cells_;
};

// Scripts and saves may name any place, or none. Far outside every grid one can still count on in both directions.
int WholeCells(float cells) {
  constexpr int FAR_OUTSIDE = 1 << 24;
  // Converting a float that int can't hold is undefined. NaN fails the comparison as well, and so
  // takes the far value too.
  return std::abs(cells) < FAR_OUTSIDE ? static_cast<int>(cells) : FAR_OUTSIDE;
}

bool CheckRange(int range) {
  if (range < 1) engine::LogError("Incorrect range");
  return range >= 1;
}

}  // namespace

Vector2Int GridFunctions::GetCell(Vector3 position, float cellSize) {
  const Vector2Int cell = GetCellWithoutBounds(position, cellSize);
  // With cells of 10, z = 25 is row -2 and becomes row 2.
  return {cell.x, std::abs(cell.y)};
}

Vector2Int GridFunctions::GetCellWithoutBounds(Vector3 position, float cellSize) {
  // The fraction is cut towards 0: with cells of 10, x = 25 and z = -25 give column 2 and row 2,
  // and x = -5 still gives column 0.
  return {WholeCells(position.x / cellSize), -WholeCells(position.z / cellSize)};
}

Vector3 GridFunctions::GetCellCenter(Vector2Int cell, float cellSize) {
  // Cell (2, 1) of size 10 has its centre at x = 25, z = -15.
  return {static_cast<float>(cell.x) * cellSize + cellSize / 2, 0,
          static_cast<float>(-cell.y) * cellSize - cellSize / 2};
}

bool GridFunctions::ValidateCell(Vector2Int cell, int gridSpanW, int gridSpanH) {
  return cell.x >= 0 && cell.y >= 0 && cell.x < gridSpanW && cell.y < gridSpanH;
}

std::vector<Vector2Int> GridFunctions::GetAdjacentCells(Vector2Int centerCell, int gridSpanW, int gridSpanH) {
  Cells cells(gridSpanW, gridSpanH);
  for (int x = centerCell.x - 1; x <= centerCell.x + 1; ++x)
    for (int y = centerCell.y - 1; y <= centerCell.y + 1; ++y)
      if (Vector2Int{x, y} != centerCell) cells.Add({x, y});
  return cells.Take();
}

std::vector<Vector2Int> GridFunctions::GetCellsInRange(Vector2Int startingCell, int range, int gridSpanW,
                                                       int gridSpanH) {
  if (!CheckRange(range)) return {};
  Cells cells(gridSpanW, gridSpanH);
  // Columns and rows together never exceed the range. The start's own column begins at row
  // distance 1, which leaves the start out. A range of 2 gives up to 12 cells.
  for (int columns = 0; columns <= range; ++columns)
    for (int rows = columns ? 0 : 1; rows <= range - columns; ++rows) cells.AddAround(startingCell, columns, rows);
  return cells.Take();
}

std::vector<Vector2Int> GridFunctions::GetCellsOnDistance(Vector2Int startingCell, int distance, int gridSpanW,
                                                          int gridSpanH) {
  if (!CheckRange(distance)) return {};
  Cells cells(gridSpanW, gridSpanH);
  // What the columns don't use of the distance goes to the rows: 2 gives 0 + 2, 1 + 1 and 2 + 0,
  // up to 8 cells.
  for (int columns = 0; columns <= distance; ++columns) cells.AddAround(startingCell, columns, distance - columns);
  return cells.Take();
}

std::vector<Vector2Int> GridFunctions::GetCellsInRangeSorted(Vector2Int startingCell, int range, int gridSpanW,
                                                             int gridSpanH) {
  constexpr Vector2Int LEGS[] = {{-1, 1}, {-1, -1}, {1, -1}, {1, 1}};
  Cells cells(gridSpanW, gridSpanH);
  // A range below 1 gives an empty list, here without an error in the log.
  for (int ring = 1; ring <= range; ++ring) {
    // Starts on the ring's eastern tip without adding it, as the last step comes back there. Ring
    // 1 around (5, 5) gives (5, 6), (4, 5), (5, 4), (6, 5): south, west, north, east.
    Vector2Int cell = startingCell + Vector2Int{ring, 0};
    for (Vector2Int leg : LEGS)
      for (int step = 0; step < ring; ++step) cells.Add(cell = cell + leg);
  }
  return cells.Take();
}

}  // namespace corvantis
