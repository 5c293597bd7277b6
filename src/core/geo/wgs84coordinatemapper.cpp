/*
 * Projects degrees to Mercator metres, takes the origin off and divides by the metres in a tile.
 */
#include "core/geo/wgs84coordinatemapper.h"

#include "core/geo/mercator.h"

namespace corvantis {

// The origin is projected too, as northing doesn't grow evenly with latitude: differences must be
// taken in metres, not in degrees.
Wgs84CoordinateMapper::Wgs84CoordinateMapper(float zeroLat, float zeroLon, int zoom)
    : northing(MercatorProjection::projLatToMeters(zeroLat)),
      easting(MercatorProjection::projLonToMeters(zeroLon)),
      res(MercatorProjection::resolution(zoom)) {}

engine::Vector3 Wgs84CoordinateMapper::toWorldSpace(float lat, float lon, float altMeters) const {
  return {(MercatorProjection::projLonToMeters(lon) - easting) / res, altMeters / res,
          (MercatorProjection::projLatToMeters(lat) - northing) / res};
}

}  // namespace corvantis
