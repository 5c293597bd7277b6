// For benchmarks with manual time: routes between random junctions that roads join. The counters hold microseconds.
#pragma once
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/base/chance.h"
#include "map/paths/pathsearch.h"

inline void TimeRoutes(benchmark::State& state, const std::shared_ptr<corvantis::PathGraph>& graph) {
  engine::SeededRandom random(5);
  corvantis::PathSearch search;
  const auto seconds = [&](int start, int target) {
    const std::clock_t before = std::clock();  // the processor's time: other programs don't make the worst case
    int steps = graph->JunctionCount() * 100;
    search.Begin(graph, start, target, {});
    search.Run(steps);
    benchmark::DoNotOptimize(search.Route());
    return static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
  };
  std::vector<double> times;
  for (auto _ : state) {
    int start = 0, target = 0;
    do start = random.Below(graph->JunctionCount()), target = random.Below(graph->JunctionCount());
    while (graph->AreaOf(start) != graph->AreaOf(target));
    times.push_back(seconds(start, target) * 1e6);
    state.SetIterationTime(times.back() / 1e6);
  }
  std::ranges::sort(times);
  state.counters["median"] = times[times.size() / 2];
  state.counters["p99"] = times[times.size() * 99 / 100];
  state.counters["worst"] = times.back();
}
