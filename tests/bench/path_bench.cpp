/*
 * Measures the building of a path graph, single routes, the search for the nearest node and many
 * questions at once, all on the same made-up town. Fixed seeds give the same places in each run,
 * so results can be compared.
 */
#include <benchmark/benchmark.h>

#include "map/paths/path.h"
#include "map/paths/pathfinder.h"
#include "support/routetimes.h"
#include "support/streetgrid.h"

namespace corvantis {
namespace {

const StreetGrid& Town() {
  // Made once, at the first call, and shared by the benchmarks: 80 times 77 junctions.
  static const StreetGrid town(80, 77, 7);  // 6,160 junctions
  return town;
}

void BuildPathGraph(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Town().Graph());
}
BENCHMARK(BuildPathGraph)->Unit(benchmark::kMillisecond);

void FindRoute(benchmark::State& state) { TimeRoutes(state, Town().Graph()); }
BENCHMARK(FindRoute)->UseManualTime()->Iterations(4000)->Unit(benchmark::kMicrosecond);

void FindNearestNode(benchmark::State& state) {
  const auto graph = Town().Graph();
  engine::SeededRandom random(5);
  // Every so many nodes are off the road.
  if (state.range(0))
    for (size_t i = 0; i < graph->Nodes().size(); i += static_cast<size_t>(state.range(0))) graph->Nodes()[i].tag = 2;
  // The tags are a mask of bits: 4 is the bit of tag 2, so only the nodes marked above count. With
  // 0 nothing is marked and all bits are allowed.
  const PathGraph::Constraint constraint{.tags = state.range(0) ? 4u : ~0u};
  for (auto _ : state)
    benchmark::DoNotOptimize(graph->Nearest({random.Value() * 20, 0, -random.Value() * 19}, constraint));
}
BENCHMARK(FindNearestNode)->ArgName("one in")->Arg(0)->Arg(1000)->Arg(1 << 20);

// 200 units that ask in the same frame.
void AnswerManyQuestions(benchmark::State& state) {
  PathFinder finder;
  finder.graphs = {Town().Graph()};
  engine::SeededRandom random(5);
  auto place = [&] { return engine::Vector3{random.Value() * 20, 0, -random.Value() * 19}; };
  double frames = 0;
  for (auto _ : state) {
    std::vector<std::shared_ptr<const Path>> paths;
    for (int i = 0; i < 200; ++i) paths.push_back(finder.StartPath(place(), place()));
    // Only the path asked for last is watched, and each update counts as one frame.
    for (; !paths.back()->isDone; ++frames) finder.Update();
  }
  state.counters["frames"] = benchmark::Counter(frames, benchmark::Counter::kAvgIterations);
}
BENCHMARK(AnswerManyQuestions)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace corvantis
