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
};

}  // namespace corvantis
