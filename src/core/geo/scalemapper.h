#pragma once
#include <memory>

#include "core/geo/iposmapper.h"

namespace corvantis {

// Stretches what another mapper gives, along each axis by its own factor.
class ScaleMapper : public IPosMapper {
 public:
  ScaleMapper(engine::Vector3 scale, std::shared_ptr<const IPosMapper> baseMapper)
      : scale(scale), baseMapper(std::move(baseMapper)) {}

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override {
    return baseMapper->toWorldSpace(lat, lon, altMeters) * scale;
  }
  engine::Vector2 ToWorldSpace(engine::Vector3 p) const override {
    return baseMapper->ToWorldSpace({p.x / scale.x, p.y / scale.y, p.z / scale.z});
  }

 private:
  engine::Vector3 scale;
  std::shared_ptr<const IPosMapper> baseMapper;
};

}  // namespace corvantis
