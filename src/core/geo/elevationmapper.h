#pragma once
#include <utility>

#include "core/geo/elevation.h"
#include "core/geo/iposmapper.h"

namespace corvantis {

// Lifts what another mapper gives onto a terrain that covers dimX by dimY world units. The other one must outlive it.
class ElevationMapper : public IPosMapper {
 public:
  ElevationMapper(float dimX, float dimY, const IPosMapper& baseMapper, Elevation ele)
      : dimX(dimX), dimY(dimY), baseMapper(baseMapper), ele(std::move(ele)) {}

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override {
    engine::Vector3 v = baseMapper.toWorldSpace(lat, lon, altMeters);
    v.y += static_cast<float>(ele.GetElevationByFraction(v.x / dimX, -v.z / dimY));
    return v;
  }

 private:
  float dimX, dimY;
  const IPosMapper& baseMapper;
  Elevation ele;
};

}  // namespace corvantis
