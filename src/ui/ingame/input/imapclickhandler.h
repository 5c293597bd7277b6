#pragma once
#include "engine/base/event.h"
#include "engine/base/math.h"

namespace corvantis {

// Hears of presses on the map before all else, as a cursor that places something does. True: the press is used up.
class IMapClickHandler : public engine::Subscriber {
 public:
  virtual bool OnLeftClick(engine::Vector3 /*ground*/) { return false; }
  virtual bool OnLeftDoubleClick() { return false; }
  virtual bool OnRightClick(engine::Vector3 /*ground*/) { return false; }
  virtual bool OnRightDoubleClick() { return false; }
};

}  // namespace corvantis
