// Implemented by components that show what state a control is in: the one on their object or the nearest above.
#pragma once

namespace engine {

class Control;

class ControlLook {
 public:
  virtual ~ControlLook() = default;
  virtual void ControlChanged(const Control& control) = 0;
};

}  // namespace engine
