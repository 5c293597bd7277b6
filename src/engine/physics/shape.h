// Bodies where they stand in the world, and how rays and other bodies meet them.
#pragma once
#include <array>
#include <optional>
#include <variant>
#include <vector>

#include "engine/base/math.h"

namespace engine {

struct Ball {
  Vector3 center;
  float radius = 0;
};

// Its own axes, each one unit long, and how far it reaches along them to either side.
struct Block {
  Vector3 center;
  std::array<Vector3, 3> axes{RIGHT, UP, FORWARD};
  std::array<float, 3> half{};

  // Of a box in an object's own space. None where the object is scaled to nothing.
  static std::optional<Block> From(const Matrix4& toWorld, Vector3 center, Vector3 size);
  Vector3 ToLocal(Vector3 point) const;
  Vector3 DirectionToLocal(Vector3 direction) const;
};

// An outline in the plane of its box's first two axes, as thick as the box.
struct Prism {
  Block box;
  std::vector<Vector2> outline;  // from the middle of the box
};

// Endless, met by rays only, and only from the side to which the normal points.
struct Plane {
  Vector3 point, normal;
};

using ColliderShape = std::variant<std::monostate, Ball, Block, Prism, Plane>;

// Empty for what has no size.
Bounds BoundsOf(const ColliderShape& shape);
// How far along the ray it is met. A ray that starts inside doesn't meet it.
std::optional<float> Cast(const Ray& ray, const ColliderShape& shape);
// Exact, but for two prisms: there one of them counts as its box.
bool Touch(const ColliderShape& a, const ColliderShape& b);

}  // namespace engine
