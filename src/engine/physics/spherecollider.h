// A sphere. Where the object is scaled unevenly, the largest scale counts.
#pragma once
#include "engine/physics/collider.h"

namespace engine {

class SphereCollider final : public Collider {
 public:
  static constexpr const char* typeName = "SphereCollider";
  static void Describe(Members<SphereCollider>& members);

  Vector3 Center() const { return center_; }
  float Radius() const { return radius_; }
  void Set(Vector3 center, float radius);

 private:
  ColliderShape MakeShape(const Matrix4& toWorld) const override;

  Vector3 center_;
  float radius_ = 0.5f;
};

}  // namespace engine
