/*
 * Sorts a city's districts by the connected road network that their first road belongs to, and
 * gathers the roads of those networks.
 */
#include "map/roads/floodfillgroup.h"

#include <algorithm>
#include <unordered_map>

#include "map/roads/routesets.h"

namespace corvantis {

FloodFillGroup::FloodFillGroup(const OsmRoutes& routes, std::span<const OsmRoute* const> firstRoadOfDistricts) {
  std::deque<UnionFindNode> nodes = Navigation::GetUnionSet(routes);
  std::unordered_map<const UnionFindNode*, size_t> groupOf;
  for (size_t district = 0; district < firstRoadOfDistricts.size(); ++district) {
    const auto road = std::ranges::find(routes, firstRoadOfDistricts[district], &std::shared_ptr<OsmRoute>::get);
    // A null road matches no route and ends here too, so its district appears in no group.
    if (road == routes.end()) continue;
    UnionFindNode& root = nodes[road - routes.begin()].Find();
    // The root's address stands for the network. Districts 0, 1 and 2 with roots A, B and A give
    // two groups, holding {0, 2} and {1}.
    const auto [group, isNew] = groupOf.try_emplace(&root, FloodFills.size());
    if (isNew) FloodFills.push_back({Navigation::FindMaxConnectedSubgraphWithNode(routes, nodes, root).connected});
    FloodFills[group->second].Districts.push_back(district);
  }
}

OsmRoutes FloodFillGroup::GetAllRoads() const {
  OsmRoutes roads;
  for (const FloodFill& group : FloodFills)
    roads.insert(roads.end(), group.MaxConnectedGraph.begin(), group.MaxConnectedGraph.end());
  return roads;
}

}  // namespace corvantis
