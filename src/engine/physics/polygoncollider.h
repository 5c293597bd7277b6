// An outline in the object's x and y, as sprites lie, with a height that reaches equally far to either side.
// An area on the map hangs on an object that is turned by 90 degrees about x: its y then runs north.
#pragma once
#include "engine/physics/collider.h"

namespace engine {

class PolygonCollider final : public Collider {
 public:
  static constexpr const char* typeName = "PolygonCollider";
  static void Describe(Members<PolygonCollider>& members);

  const std::vector<Vector2>& Points() const { return points_; }
  float Height() const { return height_; }
  // In either direction, without the first one again at the end. Fewer than three are no body.
  void Set(std::vector<Vector2> points, float height);

 private:
  ColliderShape MakeShape(const Matrix4& toWorld) const override;

  std::vector<Vector2> points_;
  float height_ = 1;
};

}  // namespace engine
