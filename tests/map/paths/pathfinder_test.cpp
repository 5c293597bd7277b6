/*
 * Drives a PathFinder update by update over small hand-made graphs and large street grids and
 * checks the routes it answers with. A request hands back a path that is still open; Update
 * answers it by the tags and walkability the nodes have at that moment, so the tests ask, update
 * and only then read the nodes, reachesTarget or errorLog. Some tests go through PathfindingUtils,
 * ClosestPoint and Seeker instead, which are not handed the finder and yet work on the fixture's
 * graphs.
 */
#include "map/paths/pathfinder.h"

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "map/paths/closestpoint.h"
#include "map/paths/path.h"
#include "map/paths/pathfindingutils.h"
#include "map/paths/seeker.h"
#include "support/streetgrid.h"

namespace corvantis {
namespace {

using engine::Vector3;
using testing::ElementsAre;

// A street of five junctions one unit apart; from the second one a track leads north over open ground.
// Far in the east lies a street of its own.
class PathFinderTest : public testing::Test {
 protected:
  // Node 5 is the end of the track and has tag 2 as open ground. Nodes 6 and 7 are joined only to
  // each other, so no route leads there from the rest.
  PathFinderTest() {
    const std::vector<Vector3> junctions{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0},
                                         {4, 0, 0}, {1, 0, 5}, {9, 0, 0}, {10, 0, 0}};
    std::vector<PathGraph::Road> roads;
    for (auto [from, to] : {std::pair{0, 1}, {1, 2}, {2, 3}, {3, 4}, {1, 5}, {6, 7}})
      roads.push_back({.from = from, .to = to, .cost = 1000, .reverseCost = 1000});
    finder.graphs = {std::make_shared<PathGraph>(junctions, roads)};
    Node(5).tag = 2;
  }
  // Looks into whatever graph is set at the moment, so once a test replaces finder.graphs the same
  // index means a node of the new graph.
  CityPointNode& Node(int index) { return finder.graphs[0]->Nodes()[index]; }
  // Looking for a way there, everything else is looked at in vain.
  Vector3 CloseOff(int junction) {
    const PathGraph& graph = *finder.graphs[0];
    // Closes the neighbouring junction and the first bend on each exit; bends.first is -1 on a
    // road without bends. The junction itself stays walkable, so it is still accepted as a target
    // and a search fails only after trying everything it can reach.
    for (const auto& exit : graph.ExitsOf(graph.IndexOf(Node(junction))))
      for (int node : {exit.to, exit.bends.first})
        if (node >= 0) Node(node).walkable = false;
    return Node(junction).position;
  }

  PathFinder finder;
};

TEST_F(PathFinderTest, AnswersInItsUpdate) {
  // Neither end lies on a node: the start is taken to junction 0 and the target at x 3.2 to
  // junction 3.
  const auto path = finder.StartPath({0.1f, 0, 0.2f}, {3.2f, 0, 0});
  EXPECT_FALSE(path->isDone);
  finder.Update();
  ASSERT_TRUE(path->isDone);
  EXPECT_THAT(path->nodes, ElementsAre(&Node(0), &Node(1), &Node(2), &Node(3)));
  EXPECT_THAT(path->vectorPath, ElementsAre(Node(0).position, Node(1).position, Node(2).position, Node(3).position));
  EXPECT_FLOAT_EQ(path->GetTotalLength(), 3);
  EXPECT_EQ(path->errorLog, "");
}

TEST_F(PathFinderTest, TheRouteEndsWhereTheTargetCanBeReached) {
  // The target is on the separate street. Of the nodes joined to the start, junction 4 is 5 away
  // from it and the end of the track about 9.4, so the route ends at junction 4.
  const auto apart = finder.StartPath({0, 0, 0}, {9, 0, 0});
  // Closed only while the question is asked and opened again before Update, so this must not
  // affect the answer.
  Node(2).walkable = false;
  const auto blocked = finder.StartPath({0, 0, 0}, {4, 0, 0});
  // Only tag 9 may be entered and no node has it, so neither end finds a node.
  const auto nowhere = finder.StartPath({0, 0, 0}, {4, 0, 0}, {.traversableTags = 1 << 9});
  // The last argument is a mask of graphs. Bit 1 stands for a second graph, and the finder has
  // just one.
  const auto otherGraph = finder.StartPath({0, 0, 0}, {4, 0, 0}, {}, 1 << 1);
  Node(2).walkable = true;
  finder.Update();
  EXPECT_EQ(apart->nodes.back(), &Node(4)) << "the nearest node on this side";
  EXPECT_FALSE(apart->reachesTarget);
  EXPECT_TRUE(blocked->reachesTarget);
  EXPECT_EQ(blocked->nodes.size(), 5u) << "what holds is the state when the question is answered";

  Node(2).walkable = false;
  const auto stillBlocked = finder.StartPath({0, 0, 0}, {4, 0, 0});
  finder.Update();
  // A failed request is finished like a successful one; callers tell it by the error text and the
  // empty node list.
  for (const auto& path : {stillBlocked, nowhere, otherGraph}) {
    EXPECT_TRUE(path->isDone);
    EXPECT_NE(path->errorLog, "");
    EXPECT_TRUE(path->nodes.empty());
  }
}

TEST_F(PathFinderTest, TheNearestPlaceOfAKindIsNearestByRoad) {
  // A way round from the first junction to the second, which lies opposite, and a bend halfway.
  const std::vector<Vector3> junctions{{0, 0, 0}, {0, 0, 1}, {9, 0, 0}, {0, 0, -3}};
  // Bends are numbered after the four junctions, so the road south from junction 0 runs through
  // nodes 4 and 5 to junction 3.
  const std::vector<PathGraph::Road> roads{
      {.from = 0, .to = 2, .cost = 9000, .reverseCost = 9000},
      {.from = 2, .to = 1, .cost = 9000, .reverseCost = 9000},
      {.from = 0, .to = 3, .bends = {{0, 0, -1}, {0, 0, -2}}, .cost = 3000, .reverseCost = 3000}};
  finder.graphs = {std::make_shared<PathGraph>(junctions, roads)};
  const auto nearest = [&](std::vector<int> places, int start = 0) {
    const auto suits = [&, places](const CityPointNode& node) {
      return std::ranges::count(places, finder.graphs[0]->IndexOf(node)) > 0;
    };
    const auto path = finder.StartPathToNearest(Node(start).position, suits);
    finder.Update();
    EXPECT_EQ(path->reachesTarget, !path->nodes.empty());
    return path->nodes;
  };
  // Junction 1 is only 1 away in a straight line but costs 18000 by road, while junction 3 costs
  // 3000.
  EXPECT_THAT(nearest({1, 3}), ElementsAre(&Node(0), &Node(4), &Node(5), &Node(3)));
  EXPECT_THAT(nearest({1, 5}), ElementsAre(&Node(0), &Node(4), &Node(5)));
  EXPECT_THAT(nearest({1}), ElementsAre(&Node(0), &Node(2), &Node(1)));
  // The start itself counts as a place and wins without a step.
  EXPECT_THAT(nearest({0, 1}), ElementsAre(&Node(0)));
  EXPECT_THAT(nearest({4, 5}, 5), ElementsAre(&Node(5)));
  EXPECT_THAT(nearest({1}, 5), ElementsAre(&Node(5), &Node(4), &Node(0), &Node(2), &Node(1)));
  // Junction 2 is on the only way to junction 1, so nothing is left to find.
  Node(2).walkable = false;
  EXPECT_THAT(nearest({1}), testing::IsEmpty());
}

TEST_F(PathFinderTest, TheNearestPlaceMayLieBetweenTwoNodesTheFartherOfWhichIsClosed) {
  const std::vector<Vector3> junctions{{0, 0, 0}, {9, 0, 0}};
  const std::vector<PathGraph::Road> roads{
      {.from = 0, .to = 1, .bends = {{3, 0, 0}, {6, 0, 0}}, .cost = 9000, .reverseCost = 9000}};
  finder.graphs = {std::make_shared<PathGraph>(junctions, roads)};
  // Returns the x where the route ends, or -1 without a route. A spacing above 0 also offers
  // points between the nodes, that far apart, to the condition.
  const auto placeBeyond = [&](float x, int start, float spacing = 0.4f) {
    // The limit also sets the direction: below 4.5 places to the west of it suit, otherwise places
    // to the east.
    const auto suits = [=](const CityPointNode& node) { return x < 4.5f ? node.position.x < x : node.position.x > x; };
    const auto path = finder.StartPathToNearest(Node(start).position, suits, {}, ~0u, spacing);
    finder.Update();
    return path->vectorPath.empty() ? -1 : path->vectorPath.back().x;
  };
  for (const int closed : {0, 1}) Node(closed).walkable = false;
  // With both junctions closed only the bends at x 3 and 6 can be entered. Beyond 6 the points
  // 6.4, 6.8 and 7.2 are tried, and 7.2 is the first past 7; westwards from 3 it is 2.6, 2.2 and
  // 1.8.
  EXPECT_FLOAT_EQ(placeBeyond(7, 2), 7.2f);
  EXPECT_FLOAT_EQ(placeBeyond(7, 3), 7.2f);
  EXPECT_FLOAT_EQ(placeBeyond(2, 3), 1.8f);
  EXPECT_EQ(placeBeyond(7, 2, 0), -1) << "only nodes";
  Node(3).walkable = false;
  EXPECT_EQ(placeBeyond(7, 2), -1);

  float farthest = 0;
  // Refuses every place but notes the farthest one offered, which shows how far the search looks.
  const auto look = [&](const CityPointNode& node) { return farthest = std::max(farthest, node.position.x), false; };
  const auto path = finder.StartPathToNearest(Node(2).position, look, {}, ~0u, 0.4f);
  finder.Update();
  // Seven steps of 0.4 from x 3 give 5.8; the next would be 6.2, past the closed node at 6.
  EXPECT_FLOAT_EQ(farthest, 5.8f) << "nobody gets behind a closed node";
}

TEST_F(PathFinderTest, WhereItBeginsIsAsDearAsOtherPlaces) {
  const std::vector<Vector3> junctions{{0, 0, 0}, {9, 0, 0}};
  const std::vector<PathGraph::Road> roads{
      {.from = 0, .to = 1, .bends = {{3, 0, 0}, {6, 0, 0}}, .cost = 9000, .reverseCost = 9000}};
  finder.graphs = {std::make_shared<PathGraph>(junctions, roads)};
  const auto anywhere = [](const CityPointNode&) { return true; };
  // The price falls from 9 at junction 0 to 0 at junction 1. Every node suits, so if the start
  // were taken without its own price, the route would end where it began.
  const auto price = [](const CityPointNode& node) { return 9 - node.position.x; };
  for (int start = 0; start < 4; ++start) {
    const auto path = finder.StartPathToNearest(Node(start).position, anywhere, {}, ~0u, 0, price);
    finder.Update();
    EXPECT_EQ(path->nodes.back(), &Node(1)) << "from " << start;
  }
}

TEST_F(PathFinderTest, AHouseBesideTheRampOfABridgeIsReachedFromItsStreet) {
  // From the street in the south the ramp can only be reached by crossing the bridge twice.
  const std::vector<Vector3> junctions{{0, 0, 0}, {1, 0, 0}, {1, 0, 0.2f}, {1, 0, 9}, {0, 0, 9}};
  const std::vector<PathGraph::Road> roads{{.from = 0, .to = 1, .cost = 1000, .reverseCost = 1000},
                                           {.from = 0, .to = 4, .cost = 9000, .reverseCost = 90000},
                                           {.from = 4, .to = 3, .cost = 1000, .reverseCost = 1000},
                                           {.from = 3, .to = 2, .cost = 9000, .reverseCost = 90000},
                                           {.from = 2, .to = 0, .cost = 1000, .reverseCost = 90000}};
  finder.graphs = {std::make_shared<PathGraph>(junctions, roads)};
  // The house is 0.05 from the ramp and 0.15 from the street corner. Reaching the ramp from
  // junction 0 costs 9000 + 1000 + 9000 = 19000, the corner only 1000, so the slightly farther
  // node has to win. A target exactly on the ramp must still lead there.
  const Vector3 house{1, 0, 0.15f}, bridge = junctions[2];
  const auto toHouse = finder.StartPath({0, 0, 0}, house), fromHouse = finder.StartPath(house, {1, 0, 9});
  const auto toBridge = finder.StartPath({0, 0, 0}, bridge);
  finder.Update();
  EXPECT_THAT(toHouse->nodes, ElementsAre(&Node(0), &Node(1)));
  EXPECT_EQ(fromHouse->nodes.back(), &Node(3));
  EXPECT_EQ(toBridge->nodes.back(), &Node(2));
}

TEST_F(PathFinderTest, ALargeCityTakesSeveralFrames) {
  finder.graphs = {StreetGrid(300, 300, 2).Graph()};
  // The target cannot be entered, so the search has to work through the large grid before it can
  // give up.
  const Vector3 target = CloseOff(80 * 300 + 80);
  const auto hard = finder.StartPath({0, 0, 0}, target);
  const auto easy = finder.StartPath({5, 0, -5}, {6, 0, -6});
  // The returned pointer dies with this statement and only a weak one remains, so the path lives
  // on only if the finder holds it. It must be gone at the end of the test.
  const auto dropped = std::weak_ptr(finder.StartPath({0, 0, 0}, target));
  finder.Update();
  EXPECT_FALSE(hard->isDone);
  int frames = 1;
  // The easy request was made second and has to wait for the hard one. The limit of 100 keeps the
  // test from hanging if no answer comes.
  for (; !easy->isDone && frames < 100; ++frames) finder.Update();
  EXPECT_GT(frames, 2);
  EXPECT_LT(frames, 10);
  EXPECT_TRUE(hard->isDone);
  EXPECT_TRUE(hard->nodes.empty());
  EXPECT_FALSE(easy->nodes.empty());
  finder.Update();
  EXPECT_TRUE(dropped.expired());
}

TEST_F(PathFinderTest, ARouteWaitsOnlyForTheSearchThatHasBegun) {
  finder.graphs = {StreetGrid(100, 100, 2).Graph()};
  // Suits no node, so each of the nine searches has to go through everything it can reach.
  const auto nowhere = [](const CityPointNode&) { return false; };
  std::vector<std::shared_ptr<const Path>> searches;
  for (int i = 0; i < 9; ++i) searches.push_back(finder.StartPathToNearest({5, 0, -5}, nowhere));
  finder.Update();
  // Asked after all nine searches, when the first Update has already run. Both routes must
  // overtake the waiting searches, while the one already begun is finished first.
  const auto route = finder.StartPath({0, 0, 0}, {20, 0, -20}), next = finder.StartPath({0, 0, 0}, {20, 0, -20});
  while (!next->isDone) finder.Update();
  EXPECT_TRUE(searches.front()->isDone && route->isDone);
  EXPECT_FALSE(searches.at(3)->isDone);
  // Being overtaken must not mean being forgotten: once no more routes come, the last search is
  // answered too.
  for (int frame = 0; frame < 99; ++frame) finder.Update();
  EXPECT_TRUE(searches.back()->isDone);
}

TEST_F(PathFinderTest, RoutesThatKeepComingDontHoldUpASearchForEver) {
  finder.graphs = {StreetGrid(100, 100, 2).Graph()};
  const Vector3 target = CloseOff(50 * 100 + 50);
  std::vector<std::shared_ptr<const Path>> routes{finder.StartPath({0, 0, 0}, target)};
  const auto search = finder.StartPathToNearest({5, 0, -5}, [](const CityPointNode&) { return true; });
  for (int frame = 0; frame < 300 && !search->isDone; ++frame) {
    // Clock time passes along with the frames, 0.03 each, so the search has to be answered within
    // 300 frames or 9 on the clock, although four more costly routes join in every frame.
    engine::TheClock().Advance(0.03);
    for (int i = 0; i < 4; ++i) routes.push_back(finder.StartPath({0, 0, 0}, target));
    finder.Update();
  }
  EXPECT_TRUE(search->isDone);
}

TEST_F(PathFinderTest, UnitsPreferRoadsToOpenGround) {
  const auto clamp = [](Vector3 target) { return PathfindingUtils::ClampUnitTargetPoint(target); };
  // At z 3.7 the road is 3.7 away and the end of the track 1.3; being 2.4 farther, the road still
  // wins. At 3.8 the difference is 2.6 and the open ground is taken.
  EXPECT_EQ(clamp({1, 0, 3.7f}), Node(1).position);
  EXPECT_EQ(clamp({1, 0, 3.8f}), Node(5).position);
  // Without its tag the node counts as road, and plain distance decides: 2.4 against 2.6.
  Node(5).tag = 0;
  EXPECT_EQ(clamp({1, 0, 2.6f}), Node(5).position);
  EXPECT_EQ(PathfindingUtils::GetNearestPositionOnMap({1, 0, 2.6f}, PathfindingUtils::OFFROAD_MASK), Node(5).position)
      << "without any open ground the nearest of all";
}

TEST_F(PathFinderTest, RandomPlacesAreOnTheMap) {
  finder.graphs = {StreetGrid(4, 4, 3).Graph()};
  // A fixed seed makes the draws repeatable. The former source is put back at the end, because it
  // is shared beyond this test.
  const auto before = engine::SetChance(std::make_shared<engine::SeededRandom>(2));
  int bends = 0;
  for (int i = 0; i < 200; ++i) {
    const Vector3 place = PathfindingUtils::FindRandomPositionOnMap();
    const CityPointNode* node = finder.Nearest(place);
    EXPECT_EQ(node->position, place);
    // Indexes from JunctionCount on are bends. The bounds below ask that both junctions and bends
    // are drawn reasonably often.
    bends += finder.graphs[0]->IndexOf(*node) >= finder.graphs[0]->JunctionCount();
  }
  EXPECT_GT(bends, 40);
  EXPECT_LT(bends, 100);
  const Vector3 near = PathfindingUtils::FindRandomPositionOnMap({0.4f, 0, -0.4f}, 0.1f, 0.2f, 1);
  EXPECT_LT(Distance(near, {0.4f, 0, -0.4f}), 0.5f);
  engine::SetChance(before);
}

TEST_F(PathFinderTest, TheClosestPointIsTheOneWithTheShortestWay) {
  // In a straight line the end of the track is closer than the end of the street.
  ClosestPoint closest({3, 0, 0}, {{1, 0, 5}, {4, 0, 0}, {2, 0, 0}});
  closest.SearchClosest();
  EXPECT_FALSE(closest.IsDone());
  EXPECT_EQ(closest.BestPath(), nullptr);
  // Asking again while the answers are outstanding must not disturb the search.
  closest.SearchClosest();
  finder.Update();
  ASSERT_TRUE(closest.IsDone());
  EXPECT_EQ(closest.BestPath()->nodes.back(), &Node(4)) << "the first of equal ones";

  ClosestPoint nothing({3, 0, 0}, {});
  // Without targets there is nothing to wait for, so it is done without an Update.
  nothing.SearchClosest();
  EXPECT_TRUE(nothing.IsDone());
  EXPECT_EQ(nothing.BestPath(), nullptr);
}

TEST_F(PathFinderTest, TargetsBehindNoRoadDontCount) {
  // The street's end is as near to the first target as roads lead.
  ClosestPoint closest({3, 0, 0}, {{9, 0, 0}, {0, 0, 0}, {4, 0, 0}});
  closest.SearchClosest();
  finder.Update();
  // The route towards the first target also ends at junction 4 and costs no more, but it does not
  // reach its target and so must not win.
  EXPECT_EQ(closest.BestPath()->target, Node(4).position);

  ClosestPoint unreachable({3, 0, 0}, {{9, 0, 0}});
  unreachable.SearchClosest();
  finder.Update();
  EXPECT_TRUE(unreachable.IsDone());
  EXPECT_EQ(unreachable.BestPath(), nullptr);
}

TEST_F(PathFinderTest, SeekersKeepTheirOwnRules) {
  engine::World world;
  auto& seeker = world.Create("unit").Add<Seeker>();
  seeker.tagPenalties[3] = 5000;
  // A second way round the middle of the street.
  finder.graphs = {std::make_shared<PathGraph>(std::vector<Vector3>{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {1, 0, 2}},
                                               std::vector<PathGraph::Road>{{.from = 0, .to = 1, .cost = 1000},
                                                                            {.from = 1, .to = 2, .cost = 1000},
                                                                            {.from = 0, .to = 3, .cost = 2000},
                                                                            {.from = 3, .to = 2, .cost = 2000}})};
  // Straight through costs 2000 and the way round 4000. The seeker's penalty of 5000 on tag 3
  // makes the straight way 7000, so it goes round; the finder's own request has no penalty. Asking
  // a copy of the seeker shows that the penalties are copied along.
  Node(1).tag = 3;
  auto& copy = *world.Copy(seeker.Object()).Get<Seeker>();
  const auto careful = copy.StartPath({0, 0, 0}, {2, 0, 0});
  const auto direct = finder.StartPath({0, 0, 0}, {2, 0, 0});
  finder.Update();
  EXPECT_EQ(careful->nodes.at(1), &Node(3));
  EXPECT_EQ(direct->nodes.at(1), &Node(1));
}

}  // namespace
}  // namespace corvantis
