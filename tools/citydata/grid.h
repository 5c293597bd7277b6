// Square cells over the map tiles of a city, and which of them a shape covers.
#pragma once
#include <functional>
#include <vector>

#include "citydata/plane.h"

namespace citydata {

struct Grid {
  Point origin;
  int64_t cellSize = 1;
  int width = 0, height = 0;

  // The cells of all tiles that the box touches.
  static Grid OverTiles(const Box& box, int cellsPerTile);

  int Count() const { return width * height; }
  bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  int Index(int x, int y) const { return y * width + x; }
  int Column(int64_t x) const;
  int Row(int64_t y) const;
  // -1 outside.
  int IndexAt(Point p) const;
  Point Center(int index) const;
  Point Corner(int x, int y) const { return {origin.X + x * cellSize, origin.Y + y * cellSize}; }

  using Visitor = std::function<void(int index)>;
  // A chain of cells that touch at least at their corners.
  void VisitLine(const Path& line, const Visitor& visit) const;
  void VisitAround(Point at, double meters, const Visitor& visit) const;
  // Cells whose centre lies inside an odd number of rings.
  void VisitArea(const Paths& rings, const Visitor& visit) const;
};

}  // namespace citydata
