#pragma once
#include <cmath>

#include "engine/base/math.h"

namespace corvantis {

class MathUtils {
 public:
  static bool CompareFloat(float a, float b, float precision) { return std::abs(a - b) < precision; }
  // The precision stands against the squared distance.
  static constexpr bool CompareVector3(engine::Vector3 a, engine::Vector3 b, float precision) {
    return (a - b).SquaredLength() < precision;
  }
  // Linear, and not clamped to the new range.
  static constexpr float Remap(float value, float originalMin, float originalMax, float newMin, float newMax) {
    return (value - originalMin) * (newMax - newMin) / (originalMax - originalMin) + newMin;
  }
};

}  // namespace corvantis
