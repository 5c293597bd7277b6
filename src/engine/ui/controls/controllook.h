// Implemented by components that show what state a control is in: the one on their object or the nearest above.
// They are told of changes while they are active, and look for themselves when they are enabled.
#pragma once

namespace engine {

class Control;

class ControlLook {
 public:
  virtual ~ControlLook() = default;
  virtual void ControlChanged(const Control& control) = 0;
};

}  // namespace engine
