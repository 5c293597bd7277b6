/*
 * Finds the rectangle of tiles that covers some districts, and tells its size in the Mercator
 * plane and in the world. Covering gets the box in degrees from GetBbox, which also does the
 * checking of the outlines, and turns its corners into the first and last tile.
 */
#include "map/data/mapgrid.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "config/cityconfig.h"
#include "config/config.h"
#include "core/geo/mercator.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"

namespace corvantis {
namespace {

struct Extent {
  // Starts inside out, so that the first value added becomes both ends.
  float min = MercatorProjection::ORIGIN_SHIFT, max = -MercatorProjection::ORIGIN_SHIFT;

  void Add(const std::vector<float>& metres) {
    for (const float value : metres) {
      // Put as a negation so that NaN, which fails every comparison, throws too.
      if (!(std::abs(value) <= MercatorProjection::ORIGIN_SHIFT))
        throw std::invalid_argument("a district lies off the globe");
      min = std::min(min, value);
      max = std::max(max, value);
    }
  }
};

bool HasPoints(const std::shared_ptr<OsmPolygon>& outline) {
  return outline && !outline->x.empty() && outline->x.size() == outline->y.size();
}

// Mapper and WorldSize both take a tile's side from here, which keeps their scales equal.
float QuadSize() { return static_cast<float>(Config::instance().devConfig.cityGeometry->quadSize); }

}  // namespace

std::array<float, 4> MapGrid::GetBbox(const Districts& areas) {
  if (areas.empty()) throw std::invalid_argument("a map needs a district");
  Extent x, y, ofHoles;  // the last only to have them checked
  for (const auto& district : areas) {
    if (!district || district->bounds.empty() || !std::ranges::all_of(district->bounds, HasPoints))
      throw std::invalid_argument("a district has no outline");
    for (const auto& outline : district->bounds) {
      x.Add(outline->x);
      y.Add(outline->y);
      // Holes don't widen the box, but their points have to be on the globe as well; null ones are
      // skipped.
      for (const auto& hole : outline->holes)
        if (hole) ofHoles.Add(hole->x), ofHoles.Add(hole->y);
    }
  }
  using Mercator = MercatorProjection;
  return {Mercator::metersToLon(x.min), Mercator::metersToLat(y.min), Mercator::metersToLon(x.max),
          Mercator::metersToLat(y.max)};
}

MapGrid MapGrid::Covering(const Districts& areas) {
  const auto [west, south, east, north] = GetBbox(areas);
  const GeoTile first = GeoTiling::tileForLatLon(north, west, ZOOM), last = GeoTiling::tileForLatLon(south, east, ZOOM);
  // Both ends count: columns 5 to 7 make 3.
  const int64_t columns = last.tx - first.tx + 1, rows = last.ty - first.ty + 1;
  // Multiplied in 64 bits and checked before the casts to int, which the limit keeps in range.
  if (columns * rows > MAX_TILES) throw std::invalid_argument("the districts cover too many tiles");
  return {first, static_cast<int>(columns), static_cast<int>(rows), areas.front()->city};
}

int64_t MapGrid::Area() const {
  constexpr double side = MercatorProjection::resolution(ZOOM);
  // Rounded last, so that the error doesn't grow with the number of tiles.
  return std::llrint(side * side * Count());
}

WebMercatorMapper MapGrid::Mapper() const { return {-topLeft.my, topLeft.mx, ZOOM, QuadSize()}; }

engine::Vector2 MapGrid::WorldSize() const {
  return {QuadSize() * static_cast<float>(gridSpanW), QuadSize() * static_cast<float>(gridSpanH)};
}

}  // namespace corvantis
