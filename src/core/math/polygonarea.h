#pragma once
#include <functional>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/math.h"

namespace corvantis {

// Triangulated areas: their size, and random places in them.
class PolygonArea {
 public:
  using RandomStream = std::function<float()>;  // numbers from 0 to 1

  static float triangleArea(engine::Vector3 p1, engine::Vector3 p2, engine::Vector3 p3);

  // Of an OsmPolygon, whose triangles count the corners of its outline and then those of its holes.
  // Throws std::out_of_range for a corner that it doesn't have.
  template <class Polygon>
  static engine::Vector3 pointAtIndex(const Polygon& polygon, int i) {
    auto index = static_cast<size_t>(i);
    if (index < polygon.worldCoordinates.size()) return polygon.worldCoordinates[index];
    index -= polygon.worldCoordinates.size();
    for (const auto& hole : polygon.holes) {
      if (index < hole->worldCoordinates.size()) return hole->worldCoordinates[index];
      index -= hole->worldCoordinates.size();
    }
    throw std::out_of_range((polygon.holes.empty() ? "Cannot find point in triangulation (no holes) for "
                                                   : "Cannot find point in triangulation for ") +
                            std::to_string(polygon.id));
  }
  // Triangles with a missing corner are logged and left out.
  template <class Polygon>
  static float polygonArea(const Polygon& polygon) {
    float area = 0;
    const auto corner = [&](size_t i) { return pointAtIndex(polygon, polygon.tri[i]); };
    for (size_t i = 0; i + 2 < polygon.tri.size(); i += 3) try {
        area += triangleArea(corner(i + 2), corner(i + 1), corner(i));
      } catch (const std::out_of_range& failure) {
        engine::LogException(failure);
      }
    return area;
  }

  // Not uniform: the points crowd towards p3.
  static engine::Vector3 randomFromTriangle(engine::Vector3 p1, engine::Vector3 p2, engine::Vector3 p3,
                                            const RandomStream& stream);
  static std::vector<engine::Vector3> randomFromArea(std::span<const engine::Vector3> points, std::span<const int> tri,
                                                     int pointCount, const RandomStream& stream);
};

}  // namespace corvantis
