#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class NavConnection;
struct CityPointNode;

// A junction, or the end of a road. It belongs to the RoadGraph, as does everything it points at.
class NavNode {
 public:
  int64_t id = 0;  // in the map data
  engine::Vector3 position;
  bool offroad = false;  // no street ends here, only paths and tracks
  CityPointNode* graphNode = nullptr;
  std::vector<NavConnection*> ingress, egress;  // the roads that end and that start here

  // The first road that leads there; to the junction itself, any road that leaves it. Null where there is none.
  NavConnection* FindConnectionTo(const NavNode& other) const;
  // The road that leaves here and has this bend.
  NavConnection* FindConnectionThrough(const CityPointNode& interior) const;
};

}  // namespace corvantis
