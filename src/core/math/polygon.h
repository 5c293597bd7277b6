#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

// An area on the ground. Its first ring is the outline; further ones are holes in it or parts beside it.
class Polygon {
 public:
  std::vector<std::vector<engine::Vector2>> rings;

  bool Contains(engine::Vector2 point) const;
  // From the nearest of its rings; 0 within one.
  float DistanceTo(engine::Vector2 point) const;
  engine::Rect Bounds() const;
  float Area() const;
  engine::Vector2 Centroid() const;
  // Grown on all sides, with mitred corners (limit 2).
  Polygon Offset(float distance) const;
};

}  // namespace corvantis
