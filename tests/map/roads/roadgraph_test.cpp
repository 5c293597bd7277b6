/*
 * Links routes into a graph of junctions and directed roads, then checks costs, shared junctions,
 * congestion, lookups by place, path finding and a scan spread over frames. Route i becomes roads
 * 2i and 2i + 1, there and back, as long as no route before it is left out. Junctions and roads
 * are handed out as views into the graph, so the graph has to outlive them. The path tests ask
 * with StartPath and read the results after Update.
 */
#include "map/roads/roadgraph.h"

#include <gmock/gmock.h>

#include "config/cityconfig.h"
#include "core/geo/metricunits.h"
#include "engine/jobs/jobs.h"
#include "map/paths/path.h"
#include "map/paths/pathfinder.h"
#include "map/roads/navigation.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"
#include "support/routes.h"
#include "support/scriptedchance.h"

namespace corvantis {
namespace {

using engine::Vector3;
using testing::ElementsAre;
using testing::FloatEq;

std::shared_ptr<RoadGraph> Link(const std::vector<TestRoute>& routes) { return RoadGraph::Create(MakeRoutes(routes)); }

std::vector<Vector3> PositionsOf(const std::vector<CityPointNode*>& nodes) {
  std::vector<Vector3> positions;
  for (const CityPointNode* node : nodes) positions.push_back(node->position);
  return positions;
}

TEST(RoadGraph, CostsFollowClassSpanAndDirection) {
  const std::vector<Vector3> line{{0, 0, 0}, {0.2f, 0, 0}}, stub{{0, 0, 0}, {0.01f, 0, 0}};
  const struct {
    const char* what;
    TestRoute route;
    uint32_t forward, reverse;
    bool isWrongWay, seemsOneWay;
  } cases[] = {
      {"two-way", {1, 2, line}, 272, 272, false, false},
      {"one-way", {1, 2, line, 10, true}, 272, 409'375, true, true},
      {"too short to seem one-way", {1, 2, stub, 0, true, 0}, 15, 22'500, true, false},
      {"small street in a district", {1, 2, line, 36, false, 150, 7}, 614, 614, false, false},
      {"a track is never one-way", {1, 2, line, -3, true}, 2400, 2400, false, false},
      {"both ends at one place", {1, 2, {{1, 0, 1}, {1, 0, 1}}, 0}, 30, 30, false, false},
      {"winding", {1, 2, line, 0, false, 1e5f}, 400, 400, false, false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    const auto graph = Link({c.route});
    const auto roads = graph->GetNavConnections();
    ASSERT_EQ(roads.size(), 2u);
    EXPECT_EQ(roads[0].cost, c.forward);
    // The way against a one-way street costs 1500 times as much, taken before the fraction is
    // dropped: 409,375 / 1500 is 272.9, while the forward cost reads 272. Multiplying the whole
    // number would give 408,000, far outside the tolerance of about 4.
    EXPECT_NEAR(roads[1].cost, c.reverse, c.reverse / 1e5);
    EXPECT_FALSE(roads[0].IsWrongWay() || Navigation::IsOneWay(roads[0]));
    EXPECT_EQ(roads[1].IsWrongWay(), c.isWrongWay);
    EXPECT_EQ(Navigation::IsOneWay(roads[1]), c.seemsOneWay);
  }
}

TEST(RoadGraph, SmallWaysAreLinkedOnlyInDistricts) {
  // Class 35 and class -50 are the first ones left out on either side, unless the route has a
  // district, and district 0 counts as one. A route without points is left out as well. Each id
  // comes twice because a route gives two roads.
  const auto graph = Link({{.roadClass = 34},
                           {.roadClass = 35},
                           {.roadClass = -50},
                           {.roadClass = -49},
                           {.roadClass = 35, .districtId = 1},
                           {.roadClass = -50, .districtId = 0},
                           {.line = {}}});
  std::vector<int64_t> ids;
  for (const NavConnection& road : graph->GetNavConnections()) ids.push_back(road.id);
  EXPECT_THAT(ids, ElementsAre(0, 0, 3, 3, 4, 4, 5, 5));
}

// A street with two bends, a track that goes on from its end, and a station's drive of a single point.
class SmallTown : public testing::Test {
 protected:
  // Members are initialised in the order they are declared, so the script is in force before the
  // graph is linked and still is when the tests ask for addresses.
  ScriptedChance houseNumbers{{0, 0.5}};
  std::shared_ptr<RoadGraph> graph =
      Link({{10, 20, {{0, 0, 0}, {1.0004f, 0, 0}, {1, 0, 1}, {2, 0, 1}}, 10, false, 450, 7, "Ring"},
            {20, 30, {{2, 0, 1}, {5, 0, 1}}, -3, false, 0},
            {1, 10, {{-1, 0, 0}}, -1}});
  // These spans own nothing and have to follow graph, which holds what they view. The junctions
  // stand in the order the routes first name them: 10, 20, 30, 1.
  std::span<NavNode> junctions = graph->GetNavNodes();
  std::span<NavConnection> roads = graph->GetNavConnections();
};

TEST_F(SmallTown, RoutesShareTheirJunctions) {
  ASSERT_EQ(junctions.size(), 4u);
  EXPECT_THAT(junctions[1].egress, ElementsAre(&roads[1], &roads[2]));
  EXPECT_THAT(junctions[1].ingress, ElementsAre(&roads[0], &roads[3]));
  EXPECT_EQ(roads[4].GetPoint(), Vector3(0, 0, 0)) << "the drive ends where the street put the junction";
  for (const NavNode& junction : junctions) {
    // One street is enough to make a junction part of the road: node 20 also ends the track and
    // node 10 the drive, yet only 30 and 1, which no street reaches, are offroad.
    EXPECT_EQ(junction.offroad, junction.id == 30 || junction.id == 1);
    EXPECT_EQ(junction.graphNode->tag, junction.offroad ? RoadGraph::OFFROAD : RoadGraph::ROAD);
    EXPECT_EQ(junction.graphNode->navNode, &junction);
  }
  EXPECT_EQ(roads[0].GetAddress(), "Ring 1");
  EXPECT_EQ(roads[1].GetAddress(), "Ring 150");
  EXPECT_EQ(roads[2].GetAddress(), "");
  EXPECT_EQ(roads[1].districtId, 7);
}

TEST_F(SmallTown, RoadsAreFoundAndWalked) {
  EXPECT_EQ(junctions[1].FindConnectionTo(junctions[2]), &roads[2]);
  // Asked for a way to itself, the junction answers with its first egress, not with null.
  EXPECT_EQ(junctions[1].FindConnectionTo(junctions[1]), &roads[1]);
  EXPECT_EQ(junctions[1].FindConnectionTo(junctions[3]), nullptr);
  // Both directions of a street share their interior nodes, so a bend taken from the forward road
  // finds the reverse one among the egress of its far end.
  EXPECT_EQ(junctions[1].FindConnectionThrough(roads[0].interiorNodes[0]), &roads[1]);
  EXPECT_EQ(junctions[2].FindConnectionThrough(roads[0].interiorNodes[0]), nullptr);
  EXPECT_EQ(Navigation::GetReverseRoad(roads[3]), &roads[2]);

  EXPECT_THAT(PositionsOf(Navigation::FollowConnection(roads[1])),
              ElementsAre(Vector3(2, 0, 1), Vector3(1, 0, 1), Vector3(1, 0, 0), Vector3(0, 0, 0)));
  EXPECT_EQ(Navigation::FollowConnection(roads[2]).size(), 2u);

  const std::vector<Vector3> line{{0, 0, 0}, {4, 0, 0}, {4, 0, 0}, {4, 0, 4}};
  // The distance runs on across bends and repeated points: after 3 on the first leg, 1 is left to
  // the corner, so the next point lies 0.5 beyond it. Neither the start nor the end is included,
  // and a step of 0 gives no points.
  EXPECT_THAT(Navigation::SplitRoad(line, 1.5f), ElementsAre(Vector3(1.5f, 0, 0), Vector3(3, 0, 0), Vector3(4, 0, 0.5f),
                                                             Vector3(4, 0, 2), Vector3(4, 0, 3.5f)));
  EXPECT_TRUE(Navigation::SplitRoad(line, 0).empty());
  EXPECT_TRUE(Navigation::SplitRoad(roads[0], 0).empty());
  // For a road the second argument is a count, not a distance: 450 m in 3 parts puts the first
  // point 150 m from the start, here measured back from x = 2.
  EXPECT_NEAR(Navigation::SplitRoad(roads[1], 3).at(0).x, 2 - MetricUnits::M(150), 1e-5);
}

TEST_F(SmallTown, CongestionStaysWithinItsLimits) {
  EXPECT_THAT(roads[2].congestion, ElementsAre(0));
  EXPECT_EQ(roads[2].lengthM, 3);
  NavConnection& road = roads[0];
  EXPECT_FLOAT_EQ(road.roadCapacity, 33.75f);
  Navigation::IncreaseCongestion(road, 6);
  // The amount is shared among the three stretches between the street's points, 6 / 3 = 2. Each
  // holds at most a third of the capacity, 33.75 / 3 = 11.25, so adding 20 to each stops there,
  // and taking off 30.75 / 3 = 10.25 leaves 1.
  EXPECT_THAT(road.congestion, ElementsAre(2, 2, 2));
  Navigation::IncreaseCongestion(road, 60);
  EXPECT_THAT(road.congestion, testing::Each(FloatEq(11.25f)));
  Navigation::DecreaseCongestion(road, 30.75f);
  EXPECT_THAT(road.congestion, testing::Each(testing::FloatNear(1, 1e-4f)));
  EXPECT_THAT(roads[1].congestion, ElementsAre(0, 0, 0));
}

TEST_F(SmallTown, SquaresHoldNodes) {
  // Height plays no part: the square is asked for at y = 9 and still finds nodes at y = 0.
  EXPECT_THAT(PositionsOf(graph->GetPointNodesForCubeTile({1.5f, 9, 0.5f}, 1)),
              ElementsAre(Vector3(2, 0, 1), Vector3(1, 0, 0), Vector3(1, 0, 1)));
  const LogRecord log;
  const auto inSquare = graph->GetPointNodesForCubeTile({0, 0, 0}, 5);
  const auto isBetween = [](const CityPointNode* node) {
    return node->position.Length() > 0.9f && node->position.Length() < 2;
  };
  // The answer is the first node in the square's own order that lies between the two distances,
  // which need not be the nearest.
  EXPECT_EQ(graph->GetNerestRoadBetweanDistance({0, 0, 0}, 5, 0.9f, 2), *std::ranges::find_if(inSquare, isBetween));
  const auto isOnTheLeft = [](const CityPointNode& node) { return node.position.x < 0.5f; };
  EXPECT_LT(graph->GetNerestRoadBetweanDistance({0, 0, 0}, 5, 0.5f, 3, isOnTheLeft)->position.x, 0.5f);
  // The node at (5, 0, 1) is 5.1 away, but the square of size 5 does not hold it. As no node fits,
  // the first in the square is given and logged; an empty square gives null.
  EXPECT_EQ(graph->GetNerestRoadBetweanDistance({0, 0, 0}, 5, 3, 9), inSquare.front());
  EXPECT_EQ(graph->GetNerestRoadBetweanDistance({0, 0, 9}, 5, 0, 99), nullptr);
  EXPECT_THAT(log.lines, ElementsAre("GetNerestRoadBetweanDistance returning first",
                                     "GetNerestRoadBetweanDistance returning null"));
}

TEST_F(SmallTown, ASharedRoadKeepsItsGraph) {
  std::shared_ptr<NavConnection> road = graph->Share(roads[0]);
  // The fixture's pointer is given up here, so the shared road alone keeps the graph alive, with
  // its junctions and neighbouring roads. The weak pointer then shows that nothing else, such as a
  // cycle, holds it.
  const std::weak_ptr<RoadGraph> watched = std::exchange(graph, nullptr);
  EXPECT_EQ(road->to->egress[1]->GetPoint(), Vector3(5, 0, 1));
  road = nullptr;
  EXPECT_TRUE(watched.expired());
}

TEST(RoadGraph, MainRoadsPartTheOthers) {
  const auto graph = Link({{.source = 1, .target = 2, .roadClass = 30},
                           {.source = 2, .target = 3},
                           {.source = 2, .target = 4, .roadClass = 30},
                           {.source = 5, .target = 1, .roadClass = 20}});
  const auto roads = graph->GetNavConnections();
  const auto split = Navigation::SplitRoutingByClass(roads, 20);
  // Class 20 is not below the limit, so route 3 counts among the others, and route 1 alone is the
  // backbone. Routes 0 and 2 both touch node 2, but the backbone does too, which parts them;
  // routes 0 and 3 stay together through node 1.
  EXPECT_THAT(split.backbone, ElementsAre(&roads[2], &roads[3]));
  EXPECT_THAT(split.division,
              ElementsAre(ElementsAre(&roads[0], &roads[1], &roads[6], &roads[7]), ElementsAre(&roads[4], &roads[5])));
}

TEST(RoadGraph, PathsNeitherCutStreetsNorLureCars) {
  // A street round a park. Its paths are named first: one straight across, and a dead end.
  const Vector3 west{0, 0, 0}, corner{2, 0, 5}, east{4, 0, 0}, gate{2, 0, 3}, bend{2, 0, 2}, bench{2, 0, 1};
  PathFinder finder;
  finder.graphs = {Link({{1, 3, {west, east}, -3},
                         {2, 4, {corner, gate}, -3},
                         {4, 5, {gate, bend, bench}, -3},
                         {1, 2, {west, corner}},
                         {2, 3, {corner, east}}})};
  const PathRules car{.traversableTags = ~(1u << RoadGraph::OFFROAD)};
  const auto across = finder.StartPath(west, east, car), driven = finder.StartPath(corner, bend, car),
             walked = finder.StartPath(corner, bend);
  finder.Update();
  // Both ends of the straight path are street junctions as well and so open to cars, though the
  // paths were linked first. The car must still go round by the corner.
  EXPECT_THAT(across->vectorPath, ElementsAre(west, corner, east));
  // West is 2.83 from the bend and the corner 3, so the car leaves the corner to end nearer to a
  // place it can't reach.
  EXPECT_THAT(driven->vectorPath, ElementsAre(corner, west)) << "as near as streets lead";
  EXPECT_THAT(walked->vectorPath, ElementsAre(corner, gate, bend));
}

TEST(RoadGraph, ACarStopsWhereOnlyPathsLeadOnToAStreet) {
  const Vector3 home{0, 0, 0}, gate{1, 0, 0}, bench{2, 0, 0}, lane{3, 0, 0}, end{4, 0, 0};
  PathFinder finder;
  finder.graphs = {
      Link({{1, 2, {home, gate}}, {2, 3, {gate, bench}, -3}, {3, 4, {bench, lane}, -3}, {4, 5, {lane, end}}})};
  const auto driven = finder.StartPath(home, end, {.traversableTags = ~(1u << RoadGraph::OFFROAD)});
  finder.Update();
  // The bench joins two tracks and no street, so it is offroad and closed to the car, although a
  // street leads on from the lane behind it.
  EXPECT_THAT(driven->vectorPath, ElementsAre(home, gate));
  EXPECT_FALSE(driven->reachesTarget);
}

TEST(RoadGraph, TheNearestOffroadNodeIsOneThatIsTaggedSoNow) {
  const Vector3 home{0, 0, 0}, gate{1, 0, 0}, bench{2, 0, 0}, bend{3, 0, 0}, pond{4, 0, 0};
  const auto graph = Link({{1, 2, {home, gate}}, {2, 3, {gate, bench}, -3}, {3, 4, {bench, bend, pond}, -3}});
  const PathGraph::Constraint offroad{.tags = 1u << RoadGraph::OFFROAD};
  CityPointNode& nearest = *graph->Nearest(home, offroad);
  EXPECT_EQ(nearest.position, bench);
  // Tags can change after linking, and the query must read them as they are: with the bench at
  // distance 2 retagged, the bend at 3 is next.
  nearest.tag = RoadGraph::ROAD_WITH_POLICE;
  EXPECT_EQ(graph->Nearest(home, offroad)->position, bend);
  nearest.tag = RoadGraph::OFFROAD;
  EXPECT_EQ(graph->Nearest(home, offroad), &nearest);
}

TEST(RoadGraph, AScanSpreadsOverFramesAndCanBeDropped) {
  const KeepSettings settings;
  // A time limit below zero is used up at once, so the scan hands back control wherever it looks
  // at the clock. KeepSettings puts the setting back afterwards.
  Config::instance().devConfig.cityGeometry->generationFrameTime = -1;
  engine::Jobs jobs;
  const OsmRoutes routes = MakeRoutes({{1, 2}, {2, 3}, {3, 4}});
  std::shared_ptr<RoadGraph> graph, dropped;
  engine::Routine scan = RoadGraph::Scan(routes, graph);
  int frames = 0;
  for (; !scan.Done() && frames < 99; ++frames) scan.Step(), jobs.WaitForAll();
  EXPECT_GT(frames, 3);
  ASSERT_TRUE(graph);
  EXPECT_EQ(graph->GetNavConnections().size(), 6u);

  {
    engine::Routine stopped = RoadGraph::Scan(routes, dropped);
    // One step fewer than the full scan took leaves it unfinished when the routine is destroyed.
    // Waiting for the jobs afterwards lets any that were begun end before the result is checked.
    for (int i = 1; i < frames; ++i) stopped.Step();
  }
  jobs.WaitForAll();
  EXPECT_FALSE(dropped);
}

}  // namespace
}  // namespace corvantis
