// The plane on which the tool works: whole numbers, so that tiles cut their shapes exactly at the same
// points. x grows to the east and y to the south, as the columns and rows of the map tiles do.
#pragma once
#include <cstdint>
#include <numbers>
#include <polyclipping/clipper.hpp>

namespace citydata {

using Point = ClipperLib::IntPoint;
using Path = ClipperLib::Path;
using Paths = ClipperLib::Paths;

inline constexpr int ZOOM = 14;
inline constexpr int64_t TILE_SIZE = 32768;  // about 7 cm on the ground a unit
inline constexpr int64_t WORLD_SIZE = TILE_SIZE << ZOOM;

Point FromDegrees(double longitude, double latitude);
double Longitude(Point point);
double Latitude(Point point);
// Web-Mercator metres, y to the north.
double Easting(int64_t x);
double Northing(int64_t y);
// Metres a unit: on the map, and on the ground there.
inline constexpr double MERCATOR_METERS = 2 * std::numbers::pi * 6378137 / WORLD_SIZE;
double GroundMeters(Point at);

double Distance(Point a, Point b);
double Length(const Path& line);

struct Box {
  Point min{WORLD_SIZE, WORLD_SIZE}, max{0, 0};

  void Add(Point p);
  void Add(const Path& path);
  void Add(const Paths& paths);
  void Grow(int64_t margin);
  bool Contains(Point p) const { return p.X >= min.X && p.X < max.X && p.Y >= min.Y && p.Y < max.Y; }
  bool Overlaps(const Box& o) const {
    return o.max.X >= min.X && o.min.X <= max.X && o.max.Y >= min.Y && o.min.Y <= max.Y;
  }
  Path Outline() const { return {min, {max.X, min.Y}, max, {min.X, max.Y}}; }
};

Box TileBox(int64_t column, int64_t row);

struct TileRange {
  int64_t firstColumn = 0, lastColumn = 0, firstRow = 0, lastRow = 0;
};
TileRange TilesOf(const Box& box);
Box BoxOf(const TileRange& tiles);

}  // namespace citydata
