/*
 * Finds which roads hang together. An index from junctions to the roads that touch them feeds a
 * union-find with one node per route, and the subgraph functions split the routes by its sets.
 * Node i stands for route i throughout, so the list must not be reordered between the calls.
 */
#include "map/roads/routesets.h"

#include <algorithm>

#include "map/data/osmroute.h"
#include "map/roads/navconnection.h"

namespace corvantis::Navigation {

// A route that ends where it starts is listed twice under its junction. No list in the index is
// empty, so its users may call front().
std::unordered_map<int64_t, std::vector<size_t>> BuildWayIndex(const OsmRoutes& routes) {
  std::unordered_map<int64_t, std::vector<size_t>> index(routes.size());
  for (size_t i = 0; i < routes.size(); ++i)
    for (const int64_t end : {routes[i]->source, routes[i]->target}) index[end].push_back(i);
  return index;
}

std::unordered_map<const NavNode*, std::vector<size_t>> BuildWayIndex(std::span<const NavConnection> roads) {
  std::unordered_map<const NavNode*, std::vector<size_t>> index(roads.size());
  for (size_t i = 0; i < roads.size(); ++i)
    for (const NavNode* end : {roads[i].from, roads[i].to}) index[end].push_back(i);
  return index;
}

std::deque<UnionFindNode> GetUnionSet(const OsmRoutes& routes) {
  std::deque<UnionFindNode> nodes;
  // All nodes exist before the first union, and a deque doesn't move its elements when it grows at
  // the end.
  for (const auto& route : routes) nodes.emplace_back(route->lengthM);
  // Routes A-B, B-C and D-E end up as the sets {0, 1} and {2}.
  for (const auto& [junction, ways] : BuildWayIndex(routes))
    for (const size_t way : ways) nodes[ways.front()].Union(nodes[way]);
  return nodes;
}

// `node` must come from this unionSet. Both parts keep the order of the routes.
Subgraph FindMaxConnectedSubgraphWithNode(const OsmRoutes& routes, std::deque<UnionFindNode>& unionSet,
                                          UnionFindNode& node) {
  Subgraph parts;
  for (size_t i = 0; i < routes.size(); ++i)
    (unionSet[i].IsUnionedWith(node) ? parts.connected : parts.others).push_back(routes[i]);
  return parts;
}

Subgraph FindMaxConnectedSubgraph(const OsmRoutes& routes) {
  // Without routes, max_element would return the end, which must not be dereferenced.
  if (routes.empty()) return {};
  std::deque<UnionFindNode> nodes = GetUnionSet(routes);
  return FindMaxConnectedSubgraphWithNode(routes, nodes, *std::ranges::max_element(nodes, {}, &UnionFindNode::Weight));
}

}  // namespace corvantis::Navigation
