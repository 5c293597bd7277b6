/*
 * Converts between degrees, projected metres and tile numbers. `tileForLatLon` only finds column
 * and row; `tileForXY` then works out the corner from these numbers, so a tile has the same data
 * whichever way it was asked for.
 */
#include "core/geo/geotiling.h"

#include <algorithm>
#include <cmath>

#include "core/geo/mercator.h"
#include "engine/base/math.h"

namespace corvantis {

std::string GeoTile::ToString() const {
  return "tile_tx" + std::to_string(tx) + "_ty" + std::to_string(ty) + "_z" + std::to_string(zoom);
}

int64_t GeoTiling::lat2tile(float lat, int z) {
  const float inside = std::clamp(lat, -MercatorProjection::MAX_LATITUDE, MercatorProjection::MAX_LATITUDE);
  // asinh(tan) is the projection's logarithm without its loss of digits in the south.
  const float northing = std::asinh(std::tan(MercatorProjection::degToRad(inside)));
  // The northing runs from PI in the north to -PI in the south, so the product runs from 0 to 1.
  // ldexp multiplies it by 2^z: the equator at zoom 14 gives 0.5 * 16384 = row 8192.
  return static_cast<int64_t>(std::floor(std::ldexp((1 - northing / engine::PI) * 0.5f, z)));
}

float GeoTiling::startX(int64_t tx, int z) {
  return MercatorProjection::resolution(z) * static_cast<float>(tx) - MercatorProjection::ORIGIN_SHIFT;
}

float GeoTiling::startLon(int64_t tx, int z) { return MercatorProjection::metersToLon(startX(tx, z)); }
// The map is square, so rows lie as far from the north edge as equal columns from the west.
float GeoTiling::startY(int64_t ty, int z) { return startX(ty, z); }
float GeoTiling::startLat(int64_t ty, int z) { return MercatorProjection::metersToLat(startY(ty, z)); }

GeoTile GeoTiling::tileForLatLon(float lat, float lon, int zoomLevel) {
  // Zoom 0 has a single column, where the formula would give 1 for longitude 180.
  const float column = zoomLevel > 0 ? std::ldexp((lon + 180) / 360, zoomLevel) : 0;
  return tileForXY(static_cast<int64_t>(std::floor(column)), lat2tile(lat, zoomLevel), zoomLevel);
}

GeoTile GeoTiling::tileForXY(int64_t x, int64_t y, int zoomLevel) {
  return {.tx = x,
          .ty = y,
          .mx = startX(x, zoomLevel),
          .my = startY(y, zoomLevel),
          .lat = startLat(y, zoomLevel),
          .lon = startLon(x, zoomLevel),
          .zoom = zoomLevel};
}

}  // namespace corvantis
