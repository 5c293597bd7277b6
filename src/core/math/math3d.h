/*
 * Projects a point onto a segment by the dot product with its direction, taken as a fraction of
 * the way from the first end to the second.
 */
#pragma once
#include "engine/base/math.h"

namespace corvantis {

class Math3d {
 public:
  // The point of the segment that lies closest.
  static constexpr engine::Vector3 ProjectPointOnLineSegment(engine::Vector3 linePoint1, engine::Vector3 linePoint2,
                                                             engine::Vector3 point) {
    const engine::Vector3 line = linePoint2 - linePoint1;
    // Squared, so no root is needed: from (0,0,0) to (10,0,0), the point (4,3,0) gives 40 / 100 =
    // 0.4. Equal ends would divide by zero.
    const float length = line.SquaredLength();
    return length > 0 ? engine::Lerp(linePoint1, linePoint2, engine::Dot(point - linePoint1, line) / length)
                      : linePoint1;
  }
};

}  // namespace corvantis
