/*
 * Compares PathSearch with a plain search that knows no shortcuts. Reference rebuilds the network
 * node by node from the grid's roads and computes the cost from one start to every node;
 * ExpectCheapestRoutes then lets PathSearch look for single targets and checks both its cost and
 * the route it names, paying for that route step by step. One PathSearch serves all towns and
 * rules, so nothing may linger from one Begin to the next.
 */
#include "map/paths/pathsearch.h"

#include <gmock/gmock.h>

#include <map>
#include <queue>

#include "support/streetgrid.h"

namespace corvantis {
namespace {

constexpr double NO_WAY = std::numeric_limits<double>::infinity();

// The same network node by node, searched without any bound.
class Reference {
 public:
  Reference(const PathGraph& graph, const StreetGrid& grid) : nodes_(graph.Nodes()), ways_(nodes_.size()) {
    int bend = graph.JunctionCount();
    for (const PathGraph::Road& road : grid.roads) {
      const int last = bend + static_cast<int>(road.bends.size()) - 1;
      Join(road.from, last < bend ? road.to : bend, road.cost);
      Join(road.to, last < bend ? road.from : last, road.reverseCost);
      // A road is paid in full when entered from a junction, and steps along its bends are free. A
      // route that begins on a bend pays only the surcharge of the dearer direction: with cost 5
      // and reverse cost 3 that is 2 forwards and 0 backwards.
      const double dearerBack = static_cast<double>(road.reverseCost) - road.cost;
      for (const int first = bend; bend <= last; ++bend) {
        Join(bend, bend > first ? bend - 1 : road.from, 0, std::max(dearerBack, 0.));
        Join(bend, bend < last ? bend + 1 : road.to, 0, std::max(-dearerBack, 0.));
      }
    }
  }

  std::vector<double> CostsFrom(int start, const PathRules& rules) const {
    std::vector<double> costs(nodes_.size(), NO_WAY);
    // This queue yields its largest entry first, so costs go in negated to get the cheapest.
    std::priority_queue<std::pair<double, int>> open;
    open.emplace(costs[start] = 0, start);
    while (!open.empty()) {
      const auto [cost, node] = open.top();
      open.pop();
      for (const auto& [to, price, toStart] : ways_[node]) {
        // A tag's penalty is paid on entering a node, so the start's own tag costs nothing.
        const double way = -cost + price + (node == start ? toStart : 0) + rules.tagPenalties[nodes_[to].tag];
        if (nodes_[to].walkable && rules.traversableTags >> nodes_[to].tag & 1 && way < costs[to])
          open.emplace(-(costs[to] = way), to);
      }
    }
    return costs;
  }
  // The cheapest way straight from one node to the next.
  double Step(int from, int to, bool isFirst) const {
    double least = NO_WAY;
    for (const auto& [node, price, toStart] : ways_[from])
      if (node == to) least = std::min(least, price + (isFirst ? toStart : 0));
    return least;
  }

 private:
  struct Way {
    int to;
    double price, toStart;  // the second one is paid by routes that begin with it
  };
  void Join(int from, int to, double price, double toStart = 0) { ways_[from].push_back({to, price, toStart}); }

  std::span<const CityPointNode> nodes_;
  std::vector<std::vector<Way>> ways_;
};

void ExpectCheapestRoutes(const StreetGrid& grid, PathGraph& graph, PathSearch& search, const PathRules& rules,
                          engine::RandomSource& random) {
  const Reference reference(graph, grid);
  const int count = static_cast<int>(graph.Nodes().size());
  // Shares the graph without owning it: the pointer has no owner to count, so the caller's graph
  // must outlive its use in the search.
  const std::shared_ptr<PathGraph> borrowed(std::shared_ptr<void>(), &graph);
  for (int i = 0; i < 40; ++i) {
    const int start = random.Below(count);
    const std::vector<double> costs = reference.CostsFrom(start, rules);
    for (int j = 0; j < 40; ++j) {
      // The first target is the start itself, which has to cost 0.
      const int target = j ? random.Below(count) : start;
      search.Begin(borrowed, start, target, rules);
      // Seven steps at a time force the search to pause and resume often; the budget is refilled
      // before each further call.
      for (int steps = 7; !search.Run(steps); steps = 7) continue;
      ASSERT_EQ(search.Cost(), costs[target]) << start << " to " << target;

      const auto route = search.Route();
      ASSERT_EQ(route.empty(), costs[target] == NO_WAY);
      if (route.empty()) continue;
      ASSERT_EQ(graph.IndexOf(*route.front()), start);
      ASSERT_EQ(graph.IndexOf(*route.back()), target);
      double paid = 0;
      // Only the first step may include the surcharge for beginning on a bend.
      for (size_t k = 1; k < route.size(); ++k)
        paid += reference.Step(graph.IndexOf(*route[k - 1]), graph.IndexOf(*route[k]), k == 1) +
                rules.tagPenalties[route[k]->tag];
      ASSERT_EQ(paid, costs[target]);
    }
  }
}

TEST(PathSearch, FindsTheCheapestRouteBetweenAllKindsOfNodes) {
  engine::SeededRandom random(11);
  PathSearch search;
  for (uint64_t town = 1; town <= 6; ++town) {
    const StreetGrid grid(9, 8, town % 3 == 0 ? 0 : 4, town);
    const auto graph = grid.Graph();
    ExpectCheapestRoutes(grid, *graph, search, {}, random);

    // Tags and blocked nodes anywhere, changed after the graph was built.
    PathRules rules{.traversableTags = ~(1u << 2)};
    rules.tagPenalties[3] = 1000;
    for (CityPointNode& node : graph->Nodes()) {
      // About one node in eight gets a tag from 1 to 3, of which 2 is forbidden and 3 costs 1000
      // extra. About one in 25 is closed, and that may be the start or the target.
      node.tag = static_cast<uint8_t>(random.Below(8) ? 0 : 1 + random.Below(3));
      node.walkable = random.Below(25) > 0;
    }
    ExpectCheapestRoutes(grid, *graph, search, rules, random);
  }
}

TEST(PathSearch, LoopsAndParallelRoads) {
  // A loop road at the first junction, and two ways to the second one.
  const std::vector<engine::Vector3> junctions{{0, 0, 0}, {9, 0, 0}};
  const std::vector<PathGraph::Road> roads{
      {.from = 0, .to = 0, .bends = {{0, 0, 1}, {1, 0, 1}, {1, 0, 0}}, .cost = 5, .reverseCost = 3},
      {.from = 0, .to = 1, .bends = {{4, 0, 4}}, .cost = 20, .reverseCost = 20},
      {.from = 0, .to = 1, .bends = {}, .cost = 10, .reverseCost = 30}};
  const auto graph = std::make_shared<PathGraph>(junctions, roads);
  PathSearch search;
  const auto route = [&](int start, int target) {
    int steps = 1000;
    search.Begin(graph, start, target, {});
    EXPECT_TRUE(search.Run(steps));
    std::vector<int> nodes;
    for (const CityPointNode* node : search.Route()) nodes.push_back(graph->IndexOf(*node));
    return nodes;
  };
  // Nodes 2 to 4 are the loop's bends and 5 lies on the curved road. Going out, the straight road
  // costs 10 against 20; coming back it costs 30 against 20, so the way leads over 5.
  EXPECT_EQ(route(0, 1), (std::vector{0, 1}));
  EXPECT_EQ(route(1, 0), (std::vector{1, 5, 0}));
  EXPECT_EQ(route(0, 2), (std::vector{0, 4, 3, 2})) << "the loop costs less the other way round";
  // Beginning on the loop and going forwards costs the surcharge of 2, less than the 3 for going
  // back through junction 0 and entering from the other end.
  EXPECT_EQ(route(3, 4), (std::vector{3, 4}));
  graph->Nodes()[3].walkable = false;
  EXPECT_EQ(route(2, 4), (std::vector{2, 0, 4}));
}

}  // namespace
}  // namespace corvantis
