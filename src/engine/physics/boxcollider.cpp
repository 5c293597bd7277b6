/*
 * Keeps a center and a size, and makes a world block of them when asked.
 */
#include "engine/physics/boxcollider.h"

#include "engine/base/type.h"

namespace engine {

void BoxCollider::Describe(Members<BoxCollider>& m) {
  m.Base<Collider>()("center", &BoxCollider::center_)("size", &BoxCollider::size_);
}
REGISTER_TYPE(BoxCollider);

void BoxCollider::Set(Vector3 center, Vector3 size) {
  center_ = center, size_ = size;
  Reshape();
}

ColliderShape BoxCollider::MakeShape(const Matrix4& toWorld) const {
  const auto block = Block::From(toWorld, center_, size_);
  // An axis scaled to nothing gives no block, and the collider then has no body.
  return block ? ColliderShape(*block) : ColliderShape();
}

}  // namespace engine
