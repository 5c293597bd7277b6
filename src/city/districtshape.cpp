/*
 * Turns a district's bounds into two simplified outlines and looks for a point inside to serve as
 * its centre. The constructor fills both ring by ring; box, area, centroid and centre point are
 * then taken from the coarser one. PointInside prefers the centroid and falls back on triangles
 * where that lies outside, as it can in a crescent.
 */
#include "city/districtshape.h"

#include <algorithm>
#include <cmath>

#include "core/math/earclipper.h"
#include "core/math/math2d.h"
#include "core/math/vectors.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;

constexpr float BASE_SIMPLIFICATION = 0.001f, SELECTION_SIMPLIFICATION = 0.2f;

// Twice the area; above 0 where the corners run counterclockwise.
float Turn(Vector3 a, Vector3 b, Vector3 c) { return (b.x - a.x) * (c.z - a.z) - (b.z - a.z) * (c.x - a.x); }

Vector3 MiddleOfBiggestTriangle(const Polygon& area, Vector3 otherwise) {
  Vector3 best = otherwise;
  float biggest = 0;
  for (const auto& ring : area.rings) {
    const std::vector<Vector3> outline = EarClipper::Clockwise(ring);
    const std::vector<int> corners = EarClipper::Triangulate(outline);
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
      const Vector3 a = outline[corners[i]], b = outline[corners[i + 1]], c = outline[corners[i + 2]];
      const Vector3 middle = (a + b + c) / 3;
      // Twice the area does for comparing: (0,0), (6,0), (0,3) in x and z give 18, with the middle
      // at (2,1).
      const float size = std::abs(Turn(a, b, c));
      // A hole is triangulated like an outline, so the middle has to be tested against the whole
      // area.
      if (size > biggest && area.Contains(ToVector2WithoutY(middle))) biggest = size, best = middle;
    }
  }
  // Where no triangle qualifies, this is still the point passed in, even if it lies outside.
  return best;
}

}  // namespace

DistrictShape::DistrictShape(const DistrictBounds& bounds) {
  const auto addRing = [&](const OsmShape& shape) {
    auto ring = ToVector2ArrayWithoutY(Math2d::RecursiveSimplification(shape.worldCoordinates, BASE_SIMPLIFICATION));
    selectionArea_.rings.push_back(Math2d::SimplifyCurvePoints(ring, SELECTION_SIMPLIFICATION));
    renderedArea_.rings.push_back(std::move(ring));
  };
  for (const auto& polygon : bounds.bounds) {
    if (!polygon) continue;
    addRing(*polygon);
    for (const auto& hole : polygon->holes)
      if (hole) addRing(*hole);
  }
  box_ = selectionArea_.Bounds();
  area_ = selectionArea_.Area();
  centroid_ = selectionArea_.Centroid();
  centerPoint_ = PointInside(selectionArea_);
}

Vector3 PointInside(const Polygon& area) {
  const Vector2 centroid = area.Centroid();
  const Vector3 middle = ToVector3WithoutY(centroid);
  return area.Contains(centroid) ? middle : MiddleOfBiggestTriangle(area, middle);
}

// The box goes first because it costs less than walking the rings.
bool DistrictShape::Contains(Vector2 point) const { return box_.Contains(point) && selectionArea_.Contains(point); }

}  // namespace corvantis
