/*
 * Measures and grows areas made of several rings, where a place counts as inside if an odd number
 * of rings cover it. Containment, distance and bounds read the rings as they are. Area, centroid
 * and offset first pass them through Clipper in whole numbers, which resolves crossings and gives
 * outlines and holes opposite directions; the signed sums depend on that.
 */
#include "core/math/polygon.h"

#include <limits>
#include <polyclipping/clipper.hpp>

#include "engine/base/boostgeometry.h"

namespace corvantis {
namespace {

using engine::Vector2;

// A power of two, so scaling itself adds no error; only the rounding to whole steps does.
constexpr double STEPS = 1 << 20;  // the clipping library's whole numbers in a world unit

// The rings of the same area that don't cross: outlines run counterclockwise, holes clockwise.
ClipperLib::Paths Untangled(const Polygon& polygon) {
  ClipperLib::Paths paths;
  for (const auto& ring : polygon.rings) {
    auto& path = paths.emplace_back();
    for (Vector2 p : ring) path.emplace_back(std::llround(p.x * STEPS), std::llround(p.y * STEPS));
  }
  ClipperLib::SimplifyPolygons(paths, ClipperLib::pftEvenOdd);
  return paths;
}

std::vector<Vector2> ToRing(const ClipperLib::Path& path) {
  std::vector<Vector2> ring;
  for (const auto& p : path)
    ring.push_back(
        {static_cast<float>(static_cast<double>(p.X) / STEPS), static_cast<float>(static_cast<double>(p.Y) / STEPS)});
  return ring;
}

}  // namespace

bool Polygon::Contains(Vector2 point) const {
  bool inside = false;
  // A hole's place is covered by outline and hole, which flips the result back to false. Edges
  // count as covered, so a hole's edge is outside too.
  for (const auto& ring : rings) inside ^= !ring.empty() && boost::geometry::covered_by(point, ring);
  return inside;
}

float Polygon::DistanceTo(Vector2 point) const {
  // Stays infinite for a polygon without points.
  float nearest = std::numeric_limits<float>::infinity();
  for (const auto& ring : rings)
    if (!ring.empty()) nearest = std::min(nearest, static_cast<float>(boost::geometry::distance(point, ring)));
  return nearest;
}

engine::Rect Polygon::Bounds() const {
  constexpr float FAR = std::numeric_limits<float>::infinity();
  Vector2 min{FAR, FAR}, max{-FAR, -FAR};
  for (const auto& ring : rings)
    for (Vector2 p : ring) {
      min = {std::min(min.x, p.x), std::min(min.y, p.y)};
      max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
  // Without any point the corners are still reversed, infinity against minus infinity, and an
  // empty rectangle is returned.
  return min.x <= max.x ? engine::Rect::FromCorners(min, max) : engine::Rect{};
}

float Polygon::Area() const {
  double area = 0;
  // Clockwise holes have negative areas: a 10 by 10 outline with a 2 by 2 hole gives 100 - 4 = 96.
  for (const auto& path : Untangled(*this)) area += ClipperLib::Area(path);
  return static_cast<float>(area / STEPS / STEPS);
}

Vector2 Polygon::Centroid() const {
  double area = 0, x = 0, y = 0;
  for (const auto& path : Untangled(*this)) {
    const double weight = ClipperLib::Area(path);
    const auto center = boost::geometry::return_centroid<Vector2>(ToRing(path));
    // Holes pull the centre away: an outline of 100 centred at x = 5 with a hole of 4 at x = 8
    // gives (500 - 32) / 96 = 4.875. The scale of the weights cancels out.
    area += weight, x += weight * center.x, y += weight * center.y;
  }
  return area > 0 ? Vector2{static_cast<float>(x / area), static_cast<float>(y / area)} : Vector2{};
}

Polygon Polygon::Offset(float distance) const {
  ClipperLib::ClipperOffset offset(2);
  // The directions set by Untangled tell Clipper which rings are holes, so these shrink while
  // outlines grow. A negative distance does the reverse and may leave no rings.
  offset.AddPaths(Untangled(*this), ClipperLib::jtMiter, ClipperLib::etClosedPolygon);
  ClipperLib::Paths grown;
  offset.Execute(grown, distance * STEPS);
  Polygon result;
  for (const auto& path : grown) result.rings.push_back(ToRing(path));
  return result;
}

}  // namespace corvantis
