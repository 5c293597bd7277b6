// A stretch of a sequence in which something is done to one object. A kind of clip describes itself with
// Base<SequenceClip>() first, and is registered under the name that files give it.
#pragma once
#include <string>

#include "engine/base/members.h"
#include "engine/base/ref.h"

namespace engine {

class SceneObject;

class SequenceClip {
 public:
  static constexpr const char* typeName = "SequenceClip";
  static void Describe(Members<SequenceClip>& members);
  virtual ~SequenceClip() = default;

  std::string target;  // empty: the player's own object
  float start = 0, length = 0;

 protected:
  // No hook is called once the target is gone.
  SceneObject& Target() const { return *target_; }

  virtual void SequenceStarted() {}
  virtual void Entered() {}    // also where the clip is shorter than a frame
  virtual void Show(float) {}  // every frame, with the seconds since its start: less than its length
  virtual void Paused() {}
  virtual void Resumed() {}
  virtual void Left() {}  // at its end, or when the sequence stops before
  virtual void SequenceStopped() {}

 private:
  friend class SequencePlayer;
  enum class Phase { AHEAD, ACTIVE, PAST };

  Ref<SceneObject> target_;
  Phase phase_ = Phase::AHEAD;
};

}  // namespace engine
