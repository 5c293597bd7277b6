/*
 * Keeps a centre and radius in the object's own space and makes a world-space Ball from them and
 * the object's matrix.
 */
#include "engine/physics/spherecollider.h"

#include "engine/base/type.h"

namespace engine {

void SphereCollider::Describe(Members<SphereCollider>& m) {
  m.Base<Collider>()("center", &SphereCollider::center_)("radius", &SphereCollider::radius_);
}
REGISTER_TYPE(SphereCollider);

void SphereCollider::Set(Vector3 center, float radius) {
  center_ = center, radius_ = radius;
  Reshape();
}

ColliderShape SphereCollider::MakeShape(const Matrix4& toWorld) const {
  float scale = 0;
  // Scales of 1, 3 and 2 turn a radius of 0.5 into 1.5.
  for (const Vector3 axis : {RIGHT, UP, FORWARD}) scale = std::max(scale, toWorld.TransformDirection(axis).Length());
  if (scale == 0) return {};
  return Ball{toWorld.TransformPoint(center_), radius_ * scale};
}

}  // namespace engine
