#pragma once
#include "devtools/ondemand.h"

namespace corvantis {

// Cubes at the junctions of one of the path finder's graphs: red where a route may lead through, else black.
class RoadGraphDebug final : public OnDemand<RoadGraphDebug> {
 public:
  int GraphIndex = 0;
  float size = 0.02f;  // a cube's side, in world units

  // As the graph is now, in place of what it has drawn before. Nothing where there is no such graph.
  void Draw();
  void Clear();

 private:
  void DrawJunctions(bool walkable, engine::Color color);
};

}  // namespace corvantis
