#pragma once
#include "engine/base/math.h"

namespace corvantis {

class NavNode;

// A point of the road graph: a junction, or a bend of the road between two.
// Tags and walkable may change at any time; searches see it at once.
struct CityPointNode {
  static constexpr uint8_t OVERLAY_TAG = 3;

  engine::Vector3 position;
  uint8_t tag = 0;  // 0 to 31
  bool walkable = true;
  uint16_t overlays = 0;       // while there are any, it costs the penalty of OVERLAY_TAG besides its own
  NavNode* navNode = nullptr;  // the junction it stands for; none for a bend
};

}  // namespace corvantis
