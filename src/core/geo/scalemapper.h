#pragma once
#include "core/geo/iposmapper.h"

namespace corvantis {

// Stretches what another mapper gives, along each axis by its own factor. The other one must outlive it.
class ScaleMapper : public IPosMapper {
 public:
  ScaleMapper(engine::Vector3 scale, const IPosMapper& baseMapper) : scale(scale), baseMapper(baseMapper) {}

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override {
    return baseMapper.toWorldSpace(lat, lon, altMeters) * scale;
  }
  engine::Vector2 ToWorldSpace(engine::Vector3 p) const override {
    return baseMapper.ToWorldSpace({p.x / scale.x, p.y / scale.y, p.z / scale.z});
  }

 private:
  engine::Vector3 scale;
  const IPosMapper& baseMapper;
};

}  // namespace corvantis
