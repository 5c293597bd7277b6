#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

// What stands on the map, for finding a place away from it.
struct MapOccupants {
  struct UnitPlace {
    engine::Vector3 attachedToNode;
    float visibility = 1;  // of its vehicle's type
  };

  std::vector<UnitPlace> units = {};
  std::vector<engine::Vector3> scenes = {};  // of all incidents
};

}  // namespace corvantis
