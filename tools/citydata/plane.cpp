/*
 * Turns degrees into whole units of the Web-Mercator plane and back, and measures and boxes shapes
 * there. FromDegrees rounds, so Longitude and Latitude give back only the nearest unit. A Box
 * starts inside out, so that the first Add sets both of its corners.
 */
#include "citydata/plane.h"

#include <cmath>
#include <numbers>

namespace citydata {
namespace {

constexpr double PI = std::numbers::pi;

}  // namespace

Point FromDegrees(double longitude, double latitude) {
  const double x = longitude / 360 + 0.5;
  // Latitudes beyond about 85.05 degrees, north or south, fall outside 0 to WORLD_SIZE.
  const double y = 0.5 - std::asinh(std::tan(latitude * PI / 180)) / (2 * PI);
  return {std::llround(x * WORLD_SIZE), std::llround(y * WORLD_SIZE)};
}

double Longitude(Point p) { return (static_cast<double>(p.X) / WORLD_SIZE - 0.5) * 360; }

double Latitude(Point p) {
  return std::atan(std::sinh((0.5 - static_cast<double>(p.Y) / WORLD_SIZE) * 2 * PI)) * 180 / PI;
}

double Easting(int64_t x) { return (x - WORLD_SIZE / 2) * MERCATOR_METERS; }
double Northing(int64_t y) { return (WORLD_SIZE / 2 - y) * MERCATOR_METERS; }
// Mercator stretches by 1 / cos(latitude): at 60 degrees a unit covers half as much ground as at
// the equator.
double GroundMeters(Point at) { return MERCATOR_METERS * std::cos(Latitude(at) * PI / 180); }

double Distance(Point a, Point b) { return std::hypot(a.X - b.X, a.Y - b.Y); }

double Length(const Path& line) {
  double length = 0;
  for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1], line[i]);
  return length;
}

void Box::Add(Point p) {
  min = {std::min(min.X, p.X), std::min(min.Y, p.Y)};
  max = {std::max(max.X, p.X), std::max(max.Y, p.Y)};
}

void Box::Add(const Path& path) {
  for (const Point& p : path) Add(p);
}

void Box::Add(const Paths& paths) {
  for (const Path& path : paths) Add(path);
}

void Box::Grow(int64_t margin) {
  min = {min.X - margin, min.Y - margin};
  max = {max.X + margin, max.Y + margin};
}

Box TileBox(int64_t column, int64_t row) {
  return {{column * TILE_SIZE, row * TILE_SIZE}, {(column + 1) * TILE_SIZE, (row + 1) * TILE_SIZE}};
}

TileRange TilesOf(const Box& box) {
  // A max on a tile's edge counts the next tile too: a box from 0 to 32768 gives columns 0 to 1.
  return {box.min.X / TILE_SIZE, box.max.X / TILE_SIZE, box.min.Y / TILE_SIZE, box.max.Y / TILE_SIZE};
}

Box BoxOf(const TileRange& tiles) {
  return {TileBox(tiles.firstColumn, tiles.firstRow).min, TileBox(tiles.lastColumn, tiles.lastRow).max};
}

}  // namespace citydata
