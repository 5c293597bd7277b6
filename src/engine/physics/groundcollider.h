// An endless plane through the object, across its y axis. Rays and the pointer meet it from above; nothing else does.
#pragma once
#include "engine/physics/collider.h"

namespace engine {

class GroundCollider final : public Collider {
 public:
  static constexpr const char* typeName = "GroundCollider";
  static void Describe(Members<GroundCollider>& members);

 private:
  ColliderShape MakeShape(const Matrix4& toWorld) const override;
};

}  // namespace engine
