/*
 * Builds the graph of junctions and directed roads from map routes, and finds nodes near a place.
 * Create and Scan both feed a RoadLinks route by route, then give it to the constructor, which
 * ties junctions, roads and path nodes together by pointers. Those pointers lead into the graph's
 * own vectors, so these must not grow afterwards.
 */
#include "map/roads/roadgraph.h"
#include "engine/text/format.h"

#include "engine/base/log.h"
#include "engine/jobs/onworker.h"
#include "map/paths/pathfinder.h"
#include "map/roads/roadlinks.h"
#include "map/timeslice.h"

namespace corvantis {
namespace {

using engine::Vector3;

void Connect(NavConnection& road, NavNode& from, NavNode& to, std::span<CityPointNode> bends) {
  road.from = &from;
  road.to = &to;
  road.interiorNodes = bends;
  from.egress.push_back(&road);
  to.ingress.push_back(&road);
}

}  // namespace

std::shared_ptr<RoadGraph> RoadGraph::Create(const OsmRoutes& routes) {
  RoadLinks links(routes);
  for (const auto& route : routes) links.Add(*route);
  return std::make_shared<RoadGraph>(std::move(links));
}

// The routes come by value because the routine outlives the call's arguments across its waits.
// `result` is written only at the end.
engine::Routine RoadGraph::Scan(OsmRoutes routes, std::shared_ptr<RoadGraph>& result) {
  RoadLinks links(routes);
  TimeSlice slice;
  for (const auto& route : routes) {
    links.Add(*route);
    if (slice.IsOver()) co_await slice.Next();
  }
  // The links are moved into the job, so the routine must not touch them after this.
  engine::OnWorker building(
      [links = std::move(links)](std::stop_token) mutable { return std::make_shared<RoadGraph>(std::move(links)); });
  result = co_await building;
}

// The base class reads points_ and roads_ first. roads_ must stay intact, because the body goes
// through it again.
RoadGraph::RoadGraph(RoadLinks links)
    : PathGraph(links.points_, links.roads_),
      navNodes_(std::move(links.junctions_)),
      navConnections_(std::move(links.directions_)) {
  for (size_t i = 0; i < navNodes_.size(); ++i) {
    // The junctions' nodes come first and in the same order, as points_ grew together with
    // junctions_.
    CityPointNode& node = Nodes()[i];
    node.navNode = &navNodes_[i];
    node.tag = navNodes_[i].offroad ? OFFROAD : ROAD;
    navNodes_[i].graphNode = &node;
  }
  for (size_t i = 0; i < links.roads_.size(); ++i) {
    NavNode &source = navNodes_[links.roads_[i].from], &target = navNodes_[links.roads_[i].to];
    const std::span<CityPointNode> bends = BendsOf(static_cast<int>(i));
    // RoadLinks adds two directions for each road, forward first: road 3 has the connections 6 and
    // 7. Both share the same bends.
    Connect(navConnections_[2 * i], source, target, bends);
    Connect(navConnections_[2 * i + 1], target, source, bends);
    // No car gets to these, so none may be sent there.
    if (source.offroad && target.offroad)
      for (CityPointNode& bend : bends) bend.tag = OFFROAD;
  }
  // Has to wait until both loops have given out their OFFROAD tags.
  IndexRareTag(OFFROAD);
}

// Also null if the first graph is of another kind.
RoadGraph* RoadGraph::Current() {
  if (!PathFinder::Exists() || PathFinder::Current().graphs.empty()) return nullptr;
  return dynamic_cast<RoadGraph*>(PathFinder::Current().graphs.front().get());
}

std::vector<CityPointNode*> RoadGraph::GetPointNodesForCubeTile(Vector3 center, float magnitude) {
  // Grown by half the side each way: a magnitude of 10 reaches 5 from the center. Height plays no
  // part.
  return NodesWithin(engine::Rect{center.x, center.z}.Grown(magnitude / 2));
}

CityPointNode* RoadGraph::GetNerestRoadBetweanDistance(Vector3 center, float squareWidth, float minDistance,
                                                       float maxDistance,
                                                       const std::function<bool(const CityPointNode&)>& fits) {
  const std::vector<CityPointNode*> nodes = GetPointNodesForCubeTile(center, squareWidth);
  CityPointNode* first = nullptr;
  for (CityPointNode* node : nodes) {
    const float distance = Distance(node->position, center);
    // Both limits are excluded: with a minimum of 5, a node at exactly 5 is passed over.
    if (distance <= minDistance || distance >= maxDistance) continue;
    if (!fits || fits(*node)) return node;
    // Kept in case no node in the range fits.
    if (!first) first = node;
  }
  if (first) return first;
  engine::LogError(engine::Format("GetNerestRoadBetweanDistance returning {0}", nodes.empty() ? "null" : "first"));
  // Nothing lay in the range, so the distance limits are given up here.
  return nodes.empty() ? nullptr : nodes.front();
}

}  // namespace corvantis
