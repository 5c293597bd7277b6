/*
 * Reduces a group of points to a centre or to a flat rectangle around them, in one pass each.
 */
#include "map/shapes/utils.h"

#include <algorithm>
#include <limits>

namespace corvantis::Utils {

using engine::Vector2;
using engine::Vector3;

constexpr float FAR = std::numeric_limits<float>::max();

Vector3 GetCenter(std::span<const Vector3> points) {
  // The height starts at FAR so that the first point replaces it. The span must not be empty, as x
  // and z would be 0 / 0.
  Vector3 sum(0, FAR, 0);
  for (Vector3 point : points) sum = {sum.x + point.x, std::min(sum.y, point.y), sum.z + point.z};
  const float count = static_cast<float>(points.size());
  return {sum.x / count, sum.y, sum.z / count};
}

engine::Rect GetAABB(std::span<const Vector3> points) {
  // The corners start inside out, so the first point sets both of them; without points they stay
  // that way.
  Vector2 min(FAR, FAR), max(-FAR, -FAR);
  for (Vector3 point : points) {
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  return engine::Rect::FromCorners(min, max);
}

}  // namespace corvantis::Utils
