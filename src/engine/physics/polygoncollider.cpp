/*
 * Makes a prism of the outline: a block around it, turned and scaled with the object, and the
 * points themselves as seen from the block's middle.
 */
#include "engine/physics/polygoncollider.h"

#include "engine/base/type.h"

namespace engine {

void PolygonCollider::Describe(Members<PolygonCollider>& m) {
  m.Base<Collider>()("points", &PolygonCollider::points_)("height", &PolygonCollider::height_);
}
REGISTER_TYPE(PolygonCollider);

void PolygonCollider::Set(std::vector<Vector2> points, float height) {
  points_ = std::move(points), height_ = height;
  Reshape();
}

ColliderShape PolygonCollider::MakeShape(const Matrix4& toWorld) const {
  if (points_.size() < 3) return {};
  Bounds bounds;
  for (const Vector2 point : points_) bounds.Add(Vector3(point));
  const Vector3 size = bounds.Size(), middle = bounds.Center();
  const auto box = Block::From(toWorld, middle, {size.x, size.y, height_});
  if (!box) return {};
  Prism prism{*box, points_};
  const Vector2 scale{toWorld.TransformDirection(RIGHT).Length(), toWorld.TransformDirection(UP).Length()};
  // The block's axes have length 1, so the scale goes into the points: one that is 3 from the
  // middle lies at 6 under a scale of 2.
  for (Vector2& point : prism.outline) point = (point - Vector2(middle)) * scale;
  return prism;
}

}  // namespace engine
