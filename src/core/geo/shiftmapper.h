#pragma once
#include <memory>

#include "core/geo/iposmapper.h"

namespace corvantis {

class ShiftMapper : public IPosMapper {
 public:
  ShiftMapper(std::shared_ptr<const IPosMapper> baseMapper, engine::Vector3 shift)
      : baseMapper(std::move(baseMapper)), shift(shift) {}

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override {
    return baseMapper->toWorldSpace(lat, lon, altMeters) + shift;
  }

 private:
  std::shared_ptr<const IPosMapper> baseMapper;
  engine::Vector3 shift;
};

}  // namespace corvantis
