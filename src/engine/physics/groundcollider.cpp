/*
 * Makes a plane through the object's origin, with the object's up as its normal: tilting the
 * object tilts the ground.
 */
#include "engine/physics/groundcollider.h"

#include "engine/base/type.h"

namespace engine {

void GroundCollider::Describe(Members<GroundCollider>& m) { m.Base<Collider>(); }
REGISTER_TYPE(GroundCollider);

ColliderShape GroundCollider::MakeShape(const Matrix4& toWorld) const {
  return Plane{toWorld.TransformPoint({}), toWorld.TransformDirection(UP).Normalized()};
}

}  // namespace engine
