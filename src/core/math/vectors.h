// Between the map's plane and the world: a map point (x, y) lies at the world position (x, height, y).
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

constexpr engine::Vector3 ToVector3WithoutY(engine::Vector2 p) { return {p.x, 0, p.y}; }
constexpr engine::Vector3 ToVector3WithoutY(engine::Vector3 v) { return {v.x, 0, v.z}; }
constexpr engine::Vector2 ToVector2WithoutY(engine::Vector3 v) { return {v.x, v.z}; }
std::vector<engine::Vector2> ToVector2ArrayWithoutY(std::span<const engine::Vector3> positions);
std::vector<engine::Vector3> ToVector3ArrayXZ(std::span<const engine::Vector2> points, float y = 0);

// With other values for those components that are given.
constexpr engine::Vector3 Set(engine::Vector3 v, std::optional<float> x, std::optional<float> y = {},
                              std::optional<float> z = {}) {
  return {x.value_or(v.x), y.value_or(v.y), z.value_or(v.z)};
}
constexpr engine::Vector3 MoveVectorBy(engine::Vector3 v, float x, float y, float z) {
  return v + engine::Vector3(x, y, z);
}
float ManhattanDistanceTo(engine::Vector3 a, engine::Vector3 b);
// Moves it over the ground, in a random direction, by a random distance between the two.
engine::Vector3 OffsetInRandomRangeXZ(engine::Vector3 v, float min, float max);

}  // namespace corvantis
