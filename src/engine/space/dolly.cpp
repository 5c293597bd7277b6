/*
 * Rail turns the children of the path into short straight pieces when first asked and keeps them.
 * Length adds these up, and Position walks along them until the distance is used up, so equal
 * steps in distance move about equally far, however unevenly the points are spaced.
 */
#include "engine/space/dolly.h"

#include "engine/scene/sceneobject.h"

namespace engine {
namespace {

constexpr int PIECES_BETWEEN_POINTS = 24;

// From b to c, with the slopes that their neighbours give.
Vector3 CatmullRom(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) {
  // Gives b at t = 0 and c at t = 1, so the way passes through the points themselves.
  return b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + ((b - c) * 3 + d - a) * t) * t) * (t / 2);
}

}  // namespace

void Dolly::Describe(Members<Dolly>& m) { m.Base<Component>()("path", &Dolly::path)("distance", &Dolly::distance); }
REGISTER_TYPE(Dolly);

const std::vector<Vector3>& Dolly::Rail() const {
  if (!rail_.empty()) return rail_;
  const auto& points = path->Children();
  const int last = static_cast<int>(points.size()) - 1;
  // The end points stand in for their missing neighbours. Needs at least one point, since clamping
  // to an empty range is undefined.
  const auto point = [&](int index) { return points[std::clamp(index, 0, last)]->Position(); };
  for (int from = 0; from < last; ++from)
    for (int piece = 0; piece < PIECES_BETWEEN_POINTS; ++piece)
      rail_.push_back(CatmullRom(point(from - 1), point(from), point(from + 1), point(from + 2),
                                 static_cast<float>(piece) / PIECES_BETWEEN_POINTS));
  // The loop stops short of the last point: three points give 2 * 24 pieces and this end, 49 in
  // all. It also keeps the rail from being empty, which Position relies on.
  rail_.push_back(points.empty() ? path->Position() : point(last));
  return rail_;
}

float Dolly::Length() const {
  const std::vector<Vector3>& rail = Rail();
  float length = 0;
  for (size_t i = 1; i < rail.size(); ++i) length += Distance(rail[i - 1], rail[i]);
  return length;
}

Vector3 Dolly::Position() const {
  const std::vector<Vector3>& rail = Rail();
  float left = distance;
  for (size_t i = 1; i < rail.size(); ++i) {
    const float piece = Distance(rail[i - 1], rail[i]);
    // With pieces of 2 and 3 and a distance of 4, 2 are left in the second piece: two thirds along
    // it.
    if (left < piece) return Lerp(rail[i - 1], rail[i], InverseLerp(0, piece, left));
    left -= piece;
  }
  return rail.back();
}

}  // namespace engine
