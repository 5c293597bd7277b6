/*
 * Answers questions about curves, polygons, boxes and grid cells in the plane, and keeps no state.
 * Long 3D outlines are thinned by dropping their height, running Boost's curve simplification with
 * a rising tolerance, and lifting the result back to height 0. Places become integer keys, by
 * rounding or by cell.
 */
#include "core/math/math2d.h"

#include <set>
#include <utility>

#include "core/math/polygon.h"
#include "core/math/vectors.h"
#include "engine/base/boostgeometry.h"

namespace corvantis {

using engine::Vector2;
using engine::Vector3;

float Math2d::PointLineDistance(Vector2 point, Vector2 a, Vector2 b) {
  return static_cast<float>(boost::geometry::distance(point, boost::geometry::model::segment<Vector2>(a, b)));
}

Math2d::FarthestPoint Math2d::GetFarthestPoint(std::span<const Vector2> points) {
  FarthestPoint farthest;
  // Skips both ends; testing i + 1 also keeps an empty span from wrapping around and reaching
  // front().
  for (size_t i = 1; i + 1 < points.size(); ++i)
    if (const float distance = PointLineDistance(points[i], points.front(), points.back());
        distance > farthest.Distance)
      farthest = {static_cast<int>(i), distance};
  return farthest;
}

std::vector<Vector2> Math2d::SimplifyCurvePoints(const std::vector<Vector2>& points, float e) {
  // The negated test also returns the points unchanged for a NaN tolerance.
  if (points.size() < 3 || !(e >= 0)) return points;
  const boost::geometry::model::linestring<Vector2> line(points.begin(), points.end());
  boost::geometry::model::linestring<Vector2> simple;
  boost::geometry::simplify(line, simple, e);
  if (simple.size() <= 2) return {points.front(), points.back()};
  std::set<std::pair<float, float>> seen;
  std::erase_if(simple, [&](Vector2 p) { return !seen.emplace(p.x, p.y).second; });
  return {simple.begin(), simple.end()};
}

std::vector<Vector3> Math2d::RecursiveSimplification(std::vector<Vector3> points, float simplification) {
  constexpr size_t ENOUGH_POINTS = 16000;
  constexpr float LARGEST_TOLERANCE = 10;
  // Zero must leave here: times 5 it stays zero, and the loop would never end for an outline that
  // stays too long.
  if (simplification <= 0) return points;
  // From 0.5 the passes use 0.5 and 2.5; 12.5 ends the loop, however many points are left.
  for (; simplification <= LARGEST_TOLERANCE && points.size() > ENOUGH_POINTS; simplification *= 5)
    points = ToVector3ArrayXZ(SimplifyCurvePoints(ToVector2ArrayWithoutY(points), simplification));
  return points;
}

bool Math2d::PolygonPolygonIntersection(const Polygon& polygon1, const Polygon& polygon2) {
  return std::ranges::any_of(polygon2.rings, [&](const auto& ring) {
    return std::ranges::any_of(ring, [&](Vector2 corner) { return polygon1.Contains(corner); });
  });
}

bool Math2d::BboxBboxIntersection(const Bbox& bbox1, const Bbox& bbox2) {
  return bbox1.xMax > bbox2.xMin && bbox1.xMin < bbox2.xMax && bbox1.yMin < bbox2.yMax && bbox1.yMax > bbox2.yMin;
}

int Math2d::GetPlaneIndex(Vector3 position) {
  constexpr float NOWHERE = 1e12f;
  // NaN fails these comparisons too. The bound keeps x * 100000 within about 1e17, which int64_t
  // can hold.
  if (!(std::abs(position.x) < NOWHERE && std::abs(position.z) < NOWHERE)) return 0;
  // x = 1.3 and z = 2.2 round to 1.5 and 2, which gives the key 20 + 150000 = 150020.
  const double x = std::round(position.x * 2.0) / 2, z = std::round(position.z * 2.0) / 2;
  // Wraps for places far off the map.
  return static_cast<int>(static_cast<int64_t>(z * 10) + static_cast<int64_t>(x * 100000));
}

int Math2d::GetPlaneIndex(Vector3 position, float cellSize) {
  // Rounds down, not towards zero, so cells on either side of 0 stay apart. With cells of 10, x =
  // 25 and z = -13 give 2 * 100000 + 1.
  return static_cast<int>(std::floor(position.x / cellSize)) * 100000 +
         static_cast<int>(std::floor(-position.z / cellSize));
}

Vector2 Math2d::GetRelativeTexCoord(const engine::Rect& canvas, const engine::Rect& target, Vector2 canvasUv) {
  const Vector2 place = canvas.Min() + canvas.Size() * canvasUv - target.Min();
  return {place.x / target.width, place.y / target.height};
}

}  // namespace corvantis
