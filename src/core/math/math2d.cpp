#include "core/math/math2d.h"

#include <set>
#include <utility>

#include "core/math/polygon.h"
#include "core/math/vectors.h"
#include "engine/base/boostgeometry.h"

namespace corvantis {

using engine::Vector2;
using engine::Vector3;

std::vector<Vector2> Math2d::SimplifyCurvePoints(const std::vector<Vector2>& points, float e) {
  if (points.size() < 3 || !(e > 0)) return points;
  const boost::geometry::model::linestring<Vector2> line(points.begin(), points.end());
  boost::geometry::model::linestring<Vector2> simple;
  boost::geometry::simplify(line, simple, e);
  std::set<std::pair<float, float>> seen;
  std::erase_if(simple, [&](Vector2 p) { return !seen.emplace(p.x, p.y).second; });
  return {simple.begin(), simple.end()};
}

std::vector<Vector3> Math2d::RecursiveSimplification(std::vector<Vector3> points, float simplification) {
  constexpr size_t ENOUGH_POINTS = 16000;
  constexpr float LARGEST_TOLERANCE = 10;
  if (simplification <= 0) return points;
  for (; simplification <= LARGEST_TOLERANCE && points.size() > ENOUGH_POINTS; simplification *= 5)
    points = ToVector3ArrayWithoutY(SimplifyCurvePoints(ToVector2ArrayWithoutY(points), simplification));
  return points;
}

bool Math2d::PolygonPolygonIntersection(const Polygon& polygon1, const Polygon& polygon2) {
  return std::ranges::any_of(polygon2.rings, [&](const auto& ring) {
    return std::ranges::any_of(ring, [&](Vector2 corner) { return polygon1.Contains(corner); });
  });
}

int Math2d::GetPlaneIndex(Vector3 position) {
  const double x = std::round(position.x * 2.0) / 2, z = std::round(position.z * 2.0) / 2;
  // Wraps for places far off the map.
  return static_cast<int>(static_cast<int64_t>(z * 10) + static_cast<int64_t>(x * 100000));
}

int Math2d::GetPlaneIndex(Vector3 position, float cellSize) {
  return static_cast<int>(std::floor(position.x / cellSize)) * 100000 +
         static_cast<int>(std::floor(-position.z / cellSize));
}

}  // namespace corvantis
