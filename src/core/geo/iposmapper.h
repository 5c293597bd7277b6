#pragma once
#include "engine/base/math.h"

namespace corvantis {

// Turns places on the globe into world positions: x to the east, y up, z to the north.
// The two directions differ by their first letter only.
class IPosMapper {
 public:
  virtual ~IPosMapper() = default;
  // The north coordinate comes first. Its frame (degrees or Mercator metres) is the mapper's own.
  virtual engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const = 0;
  // Back into Mercator metres, x east and y north. Throws std::logic_error where a mapper has no way back.
  virtual engine::Vector2 ToWorldSpace(engine::Vector3 position) const;
};

}  // namespace corvantis
