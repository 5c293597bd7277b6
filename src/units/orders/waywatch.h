#pragma once
#include <memory>

#include "engine/base/math.h"

namespace corvantis {

class Unit;
struct Path;

// For a unit that the city fire cuts off: asks now and then whether a way leads there again.
class WayWatch {
 public:
  WayWatch();
  // Asks where that is due, and tells whether a way led there when it last asked.
  bool Look(const Unit& unit, engine::Vector3 target);

 private:
  std::shared_ptr<const Path> way_;  // asked for last
  float nextLook_;                   // duty time
  bool isOpen_ = false;
};

}  // namespace corvantis
