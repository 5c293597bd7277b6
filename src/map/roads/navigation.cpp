/*
 * Works on single roads and on sets of them: follows a road's nodes, cuts it into pieces, adds and
 * removes traffic, and parts minor roads by the backbone between them. Roads and nodes are handed
 * out as pointers into the caller's graph, which must outlive the results.
 */
#include "map/roads/navigation.h"

#include <algorithm>
#include <unordered_set>

#include "core/geo/metricunits.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"
#include "map/roads/routesets.h"
#include "map/roads/trafficcongestionupdater.h"

namespace corvantis::Navigation {

using engine::Vector3;

bool IsOneWay(const NavConnection& way) { return way.cost >= 100'000; }

NavConnection* GetReverseRoad(const NavConnection& road) { return road.to->FindConnectionTo(*road.from); }

std::vector<CityPointNode*> FollowConnection(const NavConnection& road) {
  std::vector<CityPointNode*> nodes{road.from->graphNode};
  for (CityPointNode& bend : road.interiorNodes) nodes.push_back(&bend);
  // The bends lie in the route's order, so a reverse road turns them round but keeps its start in
  // front. From B to A with bends 1 and 2, the list goes from B, 1, 2 to B, 2, 1, and then A is
  // added.
  if (road.isReverse) std::reverse(nodes.begin() + 1, nodes.end());
  nodes.push_back(road.to->graphNode);
  return nodes;
}

std::vector<Vector3> SplitRoad(const NavConnection& road, float count) {
  if (count == 0) return {};
  std::vector<Vector3> line;
  for (const CityPointNode* node : FollowConnection(road)) line.push_back(node->position);
  return SplitRoad(line, MetricUnits::M(road.lengthM) / count);
}

std::vector<Vector3> SplitRoad(std::span<const Vector3> line, float segmentLength) {
  std::vector<Vector3> points;
  float travelled = 0;  // since the last point
  // A segment length of zero or less must not get in, or the inner loop would never end.
  for (size_t i = 1; i < line.size() && segmentLength > 0; ++i) {
    const float length = Distance(line[i - 1], line[i]);
    for (travelled += length; travelled >= segmentLength;) {
      travelled -= segmentLength;
      // On a stretch of 10 with segments of 4, the rests 6 and 2 give points at 4 and 8 from its
      // start. The last 2 carry over into the next stretch.
      points.push_back(engine::Lerp(line[i], line[i - 1], travelled / length));
    }
  }
  return points;
}

void IncreaseCongestion(NavConnection& road, float cars) {
  const float cells = static_cast<float>(road.congestion.size());
  const float limit = TrafficCongestionUpdater::SegmentCapacityLimit(road);
  // Three cars on three cells add 1 to each. What exceeds the limit is lost, so a later decrease
  // needn't restore the old value: at a limit of 5, 4.5 goes to 5 and then back to 4.
  for (float& cell : road.congestion) cell = std::min(cell + cars / cells, limit);
}

void DecreaseCongestion(NavConnection& road, float cars) {
  const float cells = static_cast<float>(road.congestion.size());
  for (float& cell : road.congestion) cell = std::max(cell - cars / cells, 0.f);
}

SplitResult SplitRoutingByClass(std::span<NavConnection> roads, int classThreshold) {
  SplitResult result;
  std::deque<UnionFindNode> sets;
  std::unordered_set<const NavNode*> onBackbone;
  for (NavConnection& road : roads) {
    // Backbone roads get a set as well, so that sets[i] belongs to roads[i].
    sets.emplace_back(road.lengthM);
    if (road.roadClass >= classThreshold) continue;
    result.backbone.push_back(&road);
    onBackbone.insert({road.from, road.to});
  }
  // Roads are joined only at junctions that no backbone road touches. Two minor roads that meet
  // just on the backbone stay in separate groups, and one with both ends on it is a group of its
  // own.
  for (const auto& [junction, ways] : BuildWayIndex(roads))
    if (!onBackbone.contains(junction))
      for (const size_t way : ways) sets[ways.front()].Union(sets[way]);

  std::unordered_map<const UnionFindNode*, size_t> groupOf;
  for (size_t i = 0; i < roads.size(); ++i) {
    if (roads[i].roadClass < classThreshold) continue;
    const auto [group, isNew] = groupOf.try_emplace(&sets[i].Find(), result.division.size());
    if (isNew) result.division.emplace_back();
    result.division[group->second].push_back(&roads[i]);
  }
  return result;
}

}  // namespace corvantis::Navigation
