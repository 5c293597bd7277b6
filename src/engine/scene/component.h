// What a scene object does. The hooks come in this order: Created once, when the object is first active;
// Enabled; Started before its first frame; Update and LateUpdate every frame; Disabled; Destroyed.
#pragma once
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "engine/base/routine.h"

namespace engine {

class SceneObject;
class World;
template <class T>
class Members;

class Component : public Subscriber {
 public:
  // Components that are copied or named in layouts describe themselves with Base<Component>() first.
  static constexpr const char* typeName = "Component";
  static void Describe(Members<Component>& members);

  Component() = default;
  Component(const Component&) = delete;  // World::Copy copies what is described
  Component& operator=(const Component&) = delete;

  virtual void Created() {}
  virtual void Enabled() {}
  virtual void Started() {}
  virtual void Update() { updates_ = false; }          // not overridden: never called again
  virtual void LateUpdate() { updatesLate_ = false; }  // likewise
  virtual void Disabled() {}
  virtual void Destroyed() {}
  virtual void RectChanged() {}        // the size of the object's rectangle
  virtual void ChildrenChanged() {}    // a child came, left or moved
  virtual void ComponentsChanged() {}  // one was added to the object, removed, or switched on or off
  virtual void MembersChanged() {}     // described members were written from outside, by an animation or the console
  virtual void Moved() {}              // the object was given another place, rotation, scale or parent
  virtual void ParentsChanged() {}     // the object, or one above it, was given another parent
  // It stands elsewhere in the world, whoever above it moved. Told once until the place is asked for.
  virtual void PlaceChanged() {}

  SceneObject& Object() const { return *object_; }

  // Its own switch; it works while this is on and the object is active.
  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool IsActive() const { return running_; }

  // Takes effect at the end of the frame.
  void Destroy();
  bool IsDestroyed() const;  // asked for, of itself or of an object above it

  // Routines end when the object becomes inactive or is gone.
  Routines::Id StartRoutine(Routine routine);
  void StopRoutine(Routines::Id id);
  void StopRoutines();

 private:
  friend class SceneObject;
  friend class World;
  void Create();
  void UpdateRunning();

  SceneObject* object_ = nullptr;
  bool enabled_ = true;
  bool created_ = false, running_ = false, started_ = false, destroyed_ = false;
  bool updates_ = true, updatesLate_ = true;
  bool listed_ = false;  // in the world's list of running components
};

}  // namespace engine
