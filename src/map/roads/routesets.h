// Which routes of the map data hang together through the junctions they share. For any thread.
#pragma once
#include <cstdint>
#include <deque>
#include <span>
#include <unordered_map>
#include <vector>

#include "core/collections/unionfindnode.h"
#include "map/roads/osmroutes.h"

namespace corvantis {
class NavConnection;
class NavNode;
}  // namespace corvantis

namespace corvantis::Navigation {

// By junction, where in the list its routes or roads stand.
std::unordered_map<int64_t, std::vector<size_t>> BuildWayIndex(const OsmRoutes& routes);
std::unordered_map<const NavNode*, std::vector<size_t>> BuildWayIndex(std::span<const NavConnection> roads);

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
