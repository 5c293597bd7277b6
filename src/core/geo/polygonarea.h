#pragma once
#include <functional>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

// Triangulated areas: their size, and random places in them.
class PolygonArea {
 public:
  using RandomStream = std::function<float()>;  // numbers from 0 to 1

  static float triangleArea(engine::Vector3 p1, engine::Vector3 p2, engine::Vector3 p3);
  // Not uniform: the points crowd towards p3.
  static engine::Vector3 randomFromTriangle(engine::Vector3 p1, engine::Vector3 p2, engine::Vector3 p3,
                                            const RandomStream& stream);
  static std::vector<engine::Vector3> randomFromArea(std::span<const engine::Vector3> points, std::span<const int> tri,
                                                     int pointCount, const RandomStream& stream);
};

}  // namespace corvantis
