/*
 * Passes on to Physics what happens to a collider: one that is switched on or changed is queued to
 * have its shape made again, one switched off is removed.
 */
#include "engine/physics/collider.h"

#include "engine/base/type.h"
#include "engine/physics/physics.h"
#include "engine/scene/sceneobject.h"

namespace engine {

void Collider::Describe(Members<Collider>& m) {
  m.Base<Component>()("trigger", &Collider::trigger_)("watchedLayers", &Collider::watchedLayers_);
  m("catchesPointer", &Collider::catchesPointer);
}

void Collider::SetTrigger(bool trigger) {
  if (trigger_ == trigger) return;
  trigger_ = trigger;
  Reshape();
}

void Collider::SetWatchedLayers(uint32_t layers) {
  watchedLayers_ = layers;
  Reshape();
}

ColliderShape Collider::InWorld() const { return MakeShape(Object().ToWorld()); }

void Collider::Reshape() {
  // What is set while inactive needs no notice: Enabled queues the collider anyway.
  if (IsActive()) Physics::Changed(*this);
}

void Collider::Enabled() { Physics::Changed(*this); }
void Collider::Disabled() { Physics::Remove(*this); }

}  // namespace engine
