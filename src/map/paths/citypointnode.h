#pragma once
#include "engine/base/math.h"

namespace corvantis {

class NavNode;

// A point of the road graph: a junction, or a bend of the road between two.
// Tags and walkable may change at any time; searches see it at once.
struct CityPointNode {
  engine::Vector3 position;
  uint8_t tag = 0;  // 0 to 31
  bool walkable = true;
  NavNode* navNode = nullptr;  // the junction it stands for; none for a bend
};

}  // namespace corvantis
