#pragma once
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "map/paths/pathgraph.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"
#include "map/roads/osmroutes.h"

namespace corvantis {

// Routes of the map data on their way into a RoadGraph: which junctions they share and what they cost.
// It keeps nothing of the routes themselves, so that a worker can take it over.
class RoadLinks {
 public:
  // Small ways count only inside the districts.
  static bool IsLinked(const OsmRoute& route);

  explicit RoadLinks(const OsmRoutes& routes);
  // Each of those routes in turn, with its world coordinates. Passes over what nobody drives on.
  void Add(const OsmRoute& route);

 private:
  friend class RoadGraph;
  int JunctionFor(int64_t id, engine::Vector3 position);
  void AddDirection(const OsmRoute& route, bool isReverse, uint32_t cost);

  std::unordered_set<int64_t> onStreets_;  // ids of junctions
  std::unordered_map<int64_t, int> indexById_;
  std::vector<NavNode> junctions_;
  std::vector<NavConnection> directions_;  // two for each road
  std::vector<engine::Vector3> points_;    // of the junctions
  std::vector<PathGraph::Road> roads_;
};

}  // namespace corvantis
