#pragma once
#include <array>
#include <vector>

namespace corvantis {

// An area of the plane, cut into triangles.
struct Tessellation {
  using Ring = std::vector<std::array<double, 2>>;

  // What lies inside the rings: where they wind around it in all, or an odd number of times.
  enum class Inside { NONZERO, ODD };
  static Tessellation Of(const std::vector<Ring>& rings, Inside inside);

  Ring points;               // of the rings, one after the other; crossings of their sides come last
  std::vector<int> corners;  // three points each, counterclockwise
};

}  // namespace corvantis
