#pragma once
#include "core/geo/iposmapper.h"

namespace corvantis {

// From degrees; one tile of its zoom is one world unit.
class Wgs84CoordinateMapper : public IPosMapper {
 public:
  Wgs84CoordinateMapper(float zeroLat, float zeroLon, int zoom);
  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override;

 private:
  float northing, easting;  // of the origin
  float res;                // metres in a tile
};

}  // namespace corvantis
