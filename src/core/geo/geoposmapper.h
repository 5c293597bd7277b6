#pragma once
#include <algorithm>

#include "core/geo/iposmapper.h"

namespace corvantis {

// Fits a box of degrees into a square of 10 world units: latitude along x, longitude against z.
class GeoPosMapper : public IPosMapper {
 public:
  GeoPosMapper(float minLat, float maxLat, float minLon, float maxLon)
      : minLat(minLat), maxLon(maxLon), maxDiff(std::max(maxLat - minLat, maxLon - minLon)) {}

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override {
    return {(lat - minLat) * 10 / maxDiff, altMeters, (maxLon - lon) * 10 / maxDiff};
  }

 private:
  float minLat, maxLon, maxDiff;
};

}  // namespace corvantis
