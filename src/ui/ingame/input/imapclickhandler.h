#pragma once
#include "engine/base/event.h"
#include "engine/base/math.h"

namespace corvantis {

// Hears presses on the map before the marks do, as a cursor needs that places something. A function that has used its
// press returns true, and nobody else hears it.
class IMapClickHandler : public engine::Subscriber {
 public:
  virtual bool OnLeftClick(engine::Vector3 /*ground*/) { return false; }
  virtual bool OnLeftDoubleClick() { return false; }
  virtual bool OnRightClick(engine::Vector3 /*ground*/) { return false; }
  virtual bool OnRightDoubleClick() { return false; }
};

}  // namespace corvantis
