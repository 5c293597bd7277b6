#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "core/geo/geotiling.h"
#include "core/geo/webmercatormapper.h"

namespace corvantis {

class DistrictBounds;

// The tiles that a map is made of. The world's origin is the north-west corner of the first.
struct MapGrid {
  using Districts = std::vector<std::shared_ptr<DistrictBounds>>;
  static constexpr int ZOOM = 14;
  static constexpr int MAX_TILES = 10'000;  // far beyond the largest cities

  GeoTile topLeft;
  int gridSpanW = 0, gridSpanH = 0;
  std::string city = {};  // the installed one that has these tiles

  // West, south, east and north in degrees. Throws std::invalid_argument where there are no districts, one has no
  // points, or a point is off the globe.
  static std::array<float, 4> GetBbox(const Districts& areas);
  // Without a margin. Throws as GetBbox does, and for more than MAX_TILES.
  static MapGrid Covering(const Districts& areas);

  int Count() const { return gridSpanW * gridSpanH; }
  GeoTile At(int column, int row) const { return GeoTiling::tileForXY(topLeft.tx + column, topLeft.ty + row, ZOOM); }
  // Diagonally past the last tile.
  GeoTile Corner() const { return At(gridSpanW, gridSpanH); }
  // In square metres of the Mercator plane.
  int64_t Area() const;
  WebMercatorMapper Mapper() const;
  // In world units: x to the east, y to the south.
  engine::Vector2 WorldSize() const;
};

}  // namespace corvantis
