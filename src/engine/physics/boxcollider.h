// A box in the object's own space, turned and scaled with it.
#pragma once
#include "engine/physics/collider.h"

namespace engine {

class BoxCollider final : public Collider {
 public:
  static constexpr const char* typeName = "BoxCollider";
  static void Describe(Members<BoxCollider>& members);

  Vector3 Center() const { return center_; }
  Vector3 Size() const { return size_; }
  void Set(Vector3 center, Vector3 size);

 private:
  ColliderShape MakeShape(const Matrix4& toWorld) const override;

  Vector3 center_, size_{1, 1, 1};
};

}  // namespace engine
