/*
 * Checks how a graph numbers and joins its nodes and how it picks the nearest one. Junctions keep
 * their given indexes and bends follow in the order of the roads: here 0 to 3 are junctions, 4 and
 * 5 the first road's bends and 6 the last road's. Tags and walkability may change after building,
 * and Nearest goes by their present values.
 */
#include "map/paths/pathgraph.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace corvantis {
namespace {

using engine::Vector3;

class PathGraphTest : public testing::Test {
 protected:
  // Two junctions with a bend between them, and a road of its own far off.
  PathGraph graph{std::vector<Vector3>{{0, 0, 0}, {4, 0, 0}, {20, 0, 0}, {22, 0, 0}},
                  std::vector<PathGraph::Road>{{.from = 0, .to = 1, .bends = {{1, 0, 1}, {3, 0, 1}}, .cost = 1},
                                               {.from = 2, .to = 3},
                                               {.from = 3, .to = 2, .bends = {{21, 0, 1}}}}};
  int Nearest(Vector3 position, const PathGraph::Constraint& constraint = {}) {
    const CityPointNode* node = graph.Nearest(position, constraint);
    return node ? graph.IndexOf(*node) : -1;
  }
};

TEST_F(PathGraphTest, KnowsWhatIsJoined) {
  EXPECT_EQ(graph.JunctionCount(), 4);
  EXPECT_EQ(graph.Nodes().size(), 7u);
  EXPECT_EQ(graph.BendsOf(1).size(), 0u);
  EXPECT_EQ(graph.BendsOf(2).data(), &graph.Nodes()[6]);
  EXPECT_EQ(graph.AreaOf(0), graph.AreaOf(5));
  EXPECT_EQ(graph.AreaOf(2), graph.AreaOf(6));
  EXPECT_NE(graph.AreaOf(0), graph.AreaOf(6));

  const auto exits = graph.ExitsOf(3);
  ASSERT_EQ(exits.size(), 2u);
  EXPECT_EQ(exits[0].bends.first, -1);
  EXPECT_EQ(exits[1].bends.first, 6);
  EXPECT_EQ(graph.ExitsOf(1)[0].bends.first, 5) << "the far end's bends come in the order of travel";
}

TEST_F(PathGraphTest, TheNearestNodeSuitsTheQuestion) {
  graph.Nodes()[1].tag = 2;
  graph.Nodes()[5].walkable = false;
  // Bend 5 is nearest but closed, so junction 1 at about 1.27 is next. Allowing only tag 0 rules
  // that out too, leaving bend 4 at 2.1.
  EXPECT_EQ(Nearest({3.1f, 0, 0.9f}), 1);
  EXPECT_EQ(Nearest({3.1f, 0, 0.9f}, {.walkable = false}), 5);
  EXPECT_EQ(Nearest({3.1f, 0, 0.9f}, {.tags = 1}), 4);
  EXPECT_EQ(Nearest({3.1f, 0, 0.9f}, {.area = graph.AreaOf(2)}), 2);
  EXPECT_EQ(Nearest({3.1f, 0, 0.9f}, {.tags = 1 << 3}), -1);
  // Junction 1 is exactly 5 away, so the limit itself no longer counts.
  EXPECT_EQ(Nearest({9, 0, 0}, {.maxDistance = 5}), -1);
  EXPECT_EQ(Nearest({21, 0, 0}), 2) << "the first of equally near ones";
  EXPECT_EQ(graph.NodesWithin({0, 0, 4, 0.5f}), (std::vector{&graph.Nodes()[0], &graph.Nodes()[1]}));
}

TEST(PathGraph, RefusesRoadsToNowhere) {
  EXPECT_THROW(PathGraph(std::vector<Vector3>{{}}, std::vector<PathGraph::Road>{{.from = 0, .to = 1}}),
               std::invalid_argument);
  PathGraph empty({}, {});
  EXPECT_EQ(empty.Nearest({}, {}), nullptr);
}

}  // namespace
}  // namespace corvantis
