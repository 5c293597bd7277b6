/*
 * Cuts an outline into triangles by clipping ears: a corner whose triangle holds no other corner
 * is cut off, until three are left. Triangulate works on a shrinking list of indices, while the
 * corners themselves stay in place, so the result refers to the caller's outline. IsEar relies on
 * clockwise order, which Clockwise provides for rings of either direction.
 */
#include "core/math/earclipper.h"

#include <numeric>

#include "core/math/vectors.h"

namespace corvantis {
namespace {

using engine::Vector2;

// Above 0 where a, b, c turn counterclockwise.
float Turn(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - b.y) - (b.y - a.y) * (c.x - b.x); }

// Points on an edge are outside.
bool IsInside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) {
  // Three equal signs mean inside, whichever way the triangle runs. A 0 fails both tests, which is
  // how edges count as outside.
  const float ab = Turn(a, b, p), bc = Turn(b, c, p), ca = Turn(c, a, p);
  return (ab > 0 && bc > 0 && ca > 0) || (ab < 0 && bc < 0 && ca < 0);
}

bool IsEar(std::span<const Vector2> corners, const std::vector<int>& left, int before, int tip, int after) {
  const Vector2 a = corners[before], b = corners[tip], c = corners[after];
  const float turn = Turn(a, b, c);
  // A corner that goes straight on may be cut, as it only adds a flat triangle. One that doubles
  // back may not: (0,0), (2,0), (1,0) has turn 0 but a dot product of -2.
  const bool turnsBack = turn == 0 && engine::Dot(b - a, c - b) < 0;
  if (turn > 0 || turnsBack) return false;
  return std::ranges::none_of(left, [&](int corner) {
    return corner != before && corner != tip && corner != after && IsInside(corners[corner], a, b, c);
  });
}

}  // namespace

std::vector<int> EarClipper::Triangulate(std::span<const engine::Vector3> outline) {
  if (outline.size() < 3) return {};
  const std::vector<Vector2> corners = ToVector2ArrayWithoutY(outline);
  std::vector<int> left(corners.size()), triangles;
  std::iota(left.begin(), left.end(), 0);

  for (size_t i = 0; left.size() > 3 && i < left.size();) {
    const size_t tip = (i + 1) % left.size();
    const int before = left[i], after = left[(i + 2) % left.size()];
    if (!IsEar(corners, left, before, left[tip], after)) {
      ++i;
      continue;
    }
    triangles.insert(triangles.end(), {before, left[tip], after});
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(tip));
    // Each cut changes its neighbours' angles, so the search starts over. It ends when a whole
    // round finds no ear.
    i = 0;
  }
  triangles.insert(triangles.end(), left.begin(), left.begin() + 3);
  // Reverses each triangle's direction along with their order. A clockwise square gives 0,1,2,
  // 0,2,3 and leaves as 3,2,0, 2,1,0.
  std::ranges::reverse(triangles);
  return triangles;
}

std::vector<engine::Vector3> EarClipper::Clockwise(std::span<const Vector2> ring) {
  float turn = 0;
  // Sums a fan of triangles from the first corner, which comes to twice the signed area. Above 0
  // the ring runs counterclockwise; below three corners the sum stays 0 and the order is kept.
  for (size_t i = 2; i < ring.size(); ++i) turn += Turn(ring[0], ring[i - 1], ring[i]);
  std::vector<engine::Vector3> outline = ToVector3ArrayXZ(ring);
  if (turn > 0) std::ranges::reverse(outline);
  return outline;
}

}  // namespace corvantis
