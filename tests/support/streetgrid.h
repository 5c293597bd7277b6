// A made-up town for tests and benchmarks: streets of all classes with bends, some of them one-way.
#pragma once
#include <memory>
#include <vector>

#include "engine/base/chance.h"
#include "map/paths/pathgraph.h"

namespace corvantis {

// Lays junctions out row by row on a jittered grid, then joins neighbours with randomly bent and
// priced roads, which Graph() hands to a new PathGraph. Every draw comes from one seeded
// generator, so equal arguments give the same town, and adding, dropping or reordering a single
// draw changes everything after it.
struct StreetGrid {
  std::vector<engine::Vector3> junctions;
  std::vector<PathGraph::Road> roads;

  StreetGrid(int columns, int rows, int mostBends, uint64_t seed = 1) {
    engine::SeededRandom random(seed);
    const float step = 0.25f;
    // At most 0.0875 to either side for values from 0 to 1, so neighbours 0.25 apart can't change
    // places.
    auto sideways = [&] { return (random.Value() - 0.5f) * step * 0.7f; };
    for (int row = 0; row < rows; ++row)
      for (int column = 0; column < columns; ++column)
        junctions.push_back(
            {static_cast<float>(column) * step + sideways(), 0, -static_cast<float>(row) * step + sideways()});
    auto join = [&](int from, int to, int line) {
      // About one pair in five stays unjoined, so a junction may end up with few roads or none.
      if (random.Below(5) == 0) return;
      // The line is the row for roads along a row and the column for those across, so every eighth
      // line is a cheap main road throughout.
      const bool main = line % 8 == 0;
      const float factor = main ? 1.1f : 1.6f + 0.3f * random.Value();
      PathGraph::Road road{.from = from, .to = to};
      const engine::Vector3 start = junctions[from], way = junctions[to] - start;
      const int bends = random.Below(mostBends + 1);
      for (int i = 1; i <= bends; ++i)
        road.bends.push_back(start + way * (static_cast<float>(i) / static_cast<float>(bends + 1)) +
                             engine::Vector3{sideways() / 9, 0, sideways() / 9});
      // The least length keeps the cost above zero even where junctions nearly meet: 0.015 * 1000
      // * 1.1 gives 16. A main road of 0.25 costs 275.
      road.cost = static_cast<uint32_t>(std::max(way.Length(), 0.015f) * 1000 * factor);
      // A one-way road stays in the graph, but its way back costs 1500 times as much, such as
      // 412,500 instead of 275. The swap below then picks the cheap direction at random.
      road.reverseCost = road.cost * (random.Below(6) == 0 ? 1500 : 1);
      if (random.Below(2)) std::swap(road.cost, road.reverseCost);
      roads.push_back(std::move(road));
    };
    for (int row = 0; row < rows; ++row)
      for (int column = 0; column < columns; ++column) {
        const int at = row * columns + column;
        if (column + 1 < columns) join(at, at + 1, row);
        if (row + 1 < rows) join(at, at + columns, column);
      }
  }

  std::shared_ptr<PathGraph> Graph() const { return std::make_shared<PathGraph>(junctions, roads); }
};

}  // namespace corvantis
