#pragma once
#include <unordered_map>
#include <vector>

#include "map/paths/pathgraph.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"

namespace corvantis {

class OsmRoute;

// Routes of the map data on their way into a RoadGraph: which junctions they share and what they cost.
// It keeps nothing of the routes themselves, so that a worker can take it over.
class RoadLinks {
 public:
  // Passes over what nobody drives on. The route needs its world coordinates.
  void Add(const OsmRoute& route);

 private:
  friend class RoadGraph;
  int JunctionFor(int64_t id, engine::Vector3 position, bool offroad);
  void AddDirection(const OsmRoute& route, bool isReverse, uint32_t cost);

  std::unordered_map<int64_t, int> indexById_;
  std::vector<NavNode> junctions_;
  std::vector<NavConnection> directions_;  // two for each road
  std::vector<engine::Vector3> points_;    // of the junctions
  std::vector<PathGraph::Road> roads_;
};

}  // namespace corvantis
