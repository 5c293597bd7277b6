#pragma once
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class EarClipper {
 public:
  // Cuts an outline on the ground, listed clockwise as seen from above, into triangles: three indices each.
  // An outline that runs the other way gives the triangle of its first corners only.
  static std::vector<int> Triangulate(std::span<const engine::Vector3> outline);
  // The ring laid on the ground, in the order that Triangulate wants.
  static std::vector<engine::Vector3> Clockwise(std::span<const engine::Vector2> ring);
};

}  // namespace corvantis
