/*
 * Scatters random points over a triangulated surface. Each point first picks a triangle with a
 * chance in proportion to its area, then a place in it, which takes three numbers from the stream.
 */
#include "core/math/polygonarea.h"

#include <numeric>

namespace corvantis {

using engine::Vector3;

float PolygonArea::triangleArea(Vector3 p1, Vector3 p2, Vector3 p3) { return Cross(p1 - p2, p1 - p3).Length() / 2; }

Vector3 PolygonArea::randomFromTriangle(Vector3 p1, Vector3 p2, Vector3 p3, const RandomStream& stream) {
  const float r1 = stream(), r2 = stream();
  // The weights are r1 for p3, (1 - r1) * r2 for p2 and the rest for p1. They add up to 1, so the
  // point stays in the triangle.
  return p1 + (p3 - p1) * r1 + (p2 - p1) * ((1 - r1) * r2);
}

std::vector<Vector3> PolygonArea::randomFromArea(std::span<const Vector3> points, std::span<const int> tri,
                                                 int pointCount, const RandomStream& stream) {
  std::vector<float> areas(tri.size() / 3);
  for (size_t i = 0; i < areas.size(); ++i)
    areas[i] = triangleArea(points[tri[3 * i + 2]], points[tri[3 * i + 1]], points[tri[3 * i]]);
  if (areas.empty()) return {};
  const float total = std::accumulate(areas.begin(), areas.end(), 0.0f);

  std::vector<Vector3> result;
  for (int n = 0; n < pointCount; ++n) {
    // With areas 2, 3 and 5, a draw of 0.4 gives 4; taking off 2 leaves 2, which falls in the
    // second triangle. The loop stops at the last one even if rounding leaves a remainder.
    float rest = total * stream();
    size_t i = 0;
    while (i + 1 < areas.size() && rest > areas[i]) rest -= areas[i++];
    result.push_back(randomFromTriangle(points[tri[3 * i]], points[tri[3 * i + 1]], points[tri[3 * i + 2]], stream));
  }
  return result;
}

}  // namespace corvantis
