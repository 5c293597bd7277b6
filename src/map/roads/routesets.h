// Which routes of the map data hang together through the junctions they share. For any thread.
#pragma once
#include <deque>

#include "core/collections/unionfindnode.h"
#include "map/roads/osmroutes.h"

namespace corvantis::Navigation {

// A node for each route, in their order, weighing its length.
std::deque<UnionFindNode> GetUnionSet(const OsmRoutes& routes);

// Both keep the routes' order.
struct Subgraph {
  OsmRoutes connected, others;
};
// Those in one set with this node.
Subgraph FindMaxConnectedSubgraphWithNode(const OsmRoutes& routes, std::deque<UnionFindNode>& unionSet,
                                          UnionFindNode& node);
// The network with the most metres of road.
Subgraph FindMaxConnectedSubgraph(const OsmRoutes& routes);

}  // namespace corvantis::Navigation
