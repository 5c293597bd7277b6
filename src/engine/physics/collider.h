// The body of an object: what rays and the pointer meet, and what trigger volumes tell of. On the object's layer.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/physics/shape.h"
#include "engine/scene/component.h"

namespace engine {

class Collider;

// Implemented by components of either object. Told of a trigger volume that something enters or leaves, by moving,
// by coming and going, by being switched on or off; both are still whole then.
class TriggerListener {
 public:
  virtual ~TriggerListener() = default;
  virtual void TriggerEntered(Collider& own, Collider& other) = 0;
  virtual void TriggerLeft(Collider&, Collider&) {}
};

class Collider : public Component {
 public:
  static constexpr const char* typeName = "Collider";
  static void Describe(Members<Collider>& members);

  // A trigger volume tells of what is in it; solid bodies don't tell of each other.
  void SetTrigger(bool trigger);
  // The layers that a trigger volume tells of. Choose the ones that matter: all others cost nothing.
  void SetWatchedLayers(uint32_t layers);

  // Whether the pointer stops here. Volumes that only watch let it through.
  bool catchesPointer = true;

  // What is in the trigger volume, or the trigger volumes that it is in.
  const std::vector<Collider*>& Touching() const { return touching_; }
  ColliderShape InWorld() const;

 protected:
  void Reshape();  // call it when the body changed
  virtual ColliderShape MakeShape(const Matrix4& toWorld) const = 0;

 private:
  friend class Physics;
  void Enabled() override;
  void Disabled() override;
  void PlaceChanged() override { Reshape(); }
  void MembersChanged() override { Reshape(); }

  bool trigger_ = false;
  uint32_t watchedLayers_ = ~0u;

  // Kept by Physics.
  ColliderShape shape_;
  Bounds bounds_;           // where the index has it; empty: nowhere
  bool changed_ = false;    // the shape is to be made again
  bool unsettled_ = false;  // who touches it is to be found again
  std::vector<Collider*> touching_;
};

}  // namespace engine
