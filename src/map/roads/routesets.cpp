#include "map/roads/routesets.h"

#include <algorithm>
#include <unordered_map>

#include "map/data/osmroute.h"

namespace corvantis::Navigation {

std::deque<UnionFindNode> GetUnionSet(const OsmRoutes& routes) {
  std::deque<UnionFindNode> nodes;
  std::unordered_map<int64_t, UnionFindNode*> firstAt(routes.size());
  for (const auto& route : routes) {
    UnionFindNode& node = nodes.emplace_back(route->lengthM);
    for (int64_t end : {route->source, route->target}) firstAt.try_emplace(end, &node).first->second->Union(node);
  }
  return nodes;
}

Subgraph FindMaxConnectedSubgraphWithNode(const OsmRoutes& routes, std::deque<UnionFindNode>& unionSet,
                                          UnionFindNode& node) {
  Subgraph parts;
  for (size_t i = 0; i < routes.size(); ++i)
    (unionSet[i].IsUnionedWith(node) ? parts.connected : parts.others).push_back(routes[i]);
  return parts;
}

Subgraph FindMaxConnectedSubgraph(const OsmRoutes& routes) {
  if (routes.empty()) return {};
  std::deque<UnionFindNode> nodes = GetUnionSet(routes);
  return FindMaxConnectedSubgraphWithNode(routes, nodes, *std::ranges::max_element(nodes, {}, &UnionFindNode::Weight));
}

}  // namespace corvantis::Navigation
