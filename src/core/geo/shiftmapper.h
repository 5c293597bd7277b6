#pragma once
#include "core/geo/iposmapper.h"

namespace corvantis {

// Moves what another mapper gives. The other one must outlive it.
class ShiftMapper : public IPosMapper {
 public:
  ShiftMapper(const IPosMapper& baseMapper, engine::Vector3 shift) : baseMapper(baseMapper), shift(shift) {}

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override {
    return baseMapper.toWorldSpace(lat, lon, altMeters) + shift;
  }

 private:
  const IPosMapper& baseMapper;
  engine::Vector3 shift;
};

}  // namespace corvantis
