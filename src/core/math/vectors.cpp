/*
 * Converts lists of points between the map's plane and the world, and measures and shifts world
 * positions. The plane's y becomes the world's z, and one height serves for a whole list.
 */
#include "core/math/vectors.h"

#include "engine/base/chance.h"

namespace corvantis {

std::vector<engine::Vector2> ToVector2ArrayWithoutY(std::span<const engine::Vector3> positions) {
  std::vector<engine::Vector2> points(positions.size());
  std::ranges::transform(positions, points.begin(), ToVector2WithoutY);
  return points;
}

std::vector<engine::Vector3> ToVector3ArrayXZ(std::span<const engine::Vector2> points, float y) {
  std::vector<engine::Vector3> positions;
  for (const engine::Vector2 point : points) positions.emplace_back(point.x, y, point.y);
  return positions;
}

float ManhattanDistanceTo(engine::Vector3 a, engine::Vector3 b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z);
}

engine::Vector3 OffsetInRandomRangeXZ(engine::Vector3 v, float min, float max) {
  const engine::Vector2 direction = engine::RandomInsideUnitCircle().Normalized();
  // The direction has length 1, so the random number is the distance itself. The height of v
  // doesn't change.
  return v + ToVector3WithoutY(direction * engine::RandomRange(min, max));
}

}  // namespace corvantis
