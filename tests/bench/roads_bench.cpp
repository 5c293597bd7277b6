// Questions about the roads of Neubrandenburg.
#include <benchmark/benchmark.h>

#include "city/cityarea.h"
#include "engine/base/chance.h"
#include "map/data/citydata.h"
#include "map/paths/pathfindingutils.h"
#include "map/roads/roadgraph.h"
#include "support/loadedcity.h"
#include "support/routetimes.h"

namespace corvantis {
namespace {

// The loaded city with places to ask about. The seed is fixed, so each benchmark gets the same
// places in the same order.
struct Neubrandenburg {
  Neubrandenburg() {
    const auto junctions = map.roadGraph->GetNavNodes();
    engine::SeededRandom random(5);
    for (engine::Vector3& place : places_) {
      // Each coordinate moves by up to half a unit either way, so most places lie beside a
      // junction, not on it.
      const engine::Vector3 offset{random.Value() - 0.5f, 0, random.Value() - 0.5f};
      place = junctions[random.Below(static_cast<int>(junctions.size()))].position + offset;
    }
  }
  // Within a few hundred metres of a junction.
  engine::Vector3 NextPlace() { return places_[next_++ % places_.size()]; }

  // The order of these three matters: the city is loaded with the game, and the map refers into
  // the city.
  HeadlessGame game;
  LoadedCity city{game, "neubrandenburg"};
  CityTileMap& map = *city.map;

 private:
  // Drawn in advance, so that the timed loops don't pay for random numbers. They are used in a
  // circle: 200,000 questions go round 20 times, 20,000 twice.
  std::vector<engine::Vector3> places_{10'000};
  size_t next_ = 0;
};

void LinkCityRoads(benchmark::State& state) {
  const Neubrandenburg city;
  for (auto _ : state) benchmark::DoNotOptimize(RoadGraph::Create(city.map.cityData->highways));
}
BENCHMARK(LinkCityRoads)->Iterations(20)->Unit(benchmark::kMillisecond);

// The temporary city lives until the end of the whole expression, so the map is there while the
// routes are timed.
void FindCityRoute(benchmark::State& state) { TimeRoutes(state, Neubrandenburg().map.roadGraph); }
BENCHMARK(FindCityRoute)->UseManualTime()->Iterations(4000)->Unit(benchmark::kMicrosecond);

void FindNearestCityRoad(benchmark::State& state) {
  Neubrandenburg city;
  for (auto _ : state) benchmark::DoNotOptimize(city.map.cityArea->GetClosestRoad(city.NextPlace()));
}
BENCHMARK(FindNearestCityRoad)->Iterations(200'000);

void FindNearestCityNode(benchmark::State& state, uint32_t tags) {
  Neubrandenburg city;
  for (auto _ : state) benchmark::DoNotOptimize(PathfindingUtils::GetNearestPositionOnMap(city.NextPlace(), tags));
}
BENCHMARK_CAPTURE(FindNearestCityNode, Road, PathfindingUtils::ROAD_MASK)->Iterations(200'000);
BENCHMARK_CAPTURE(FindNearestCityNode, Offroad, PathfindingUtils::OFFROAD_MASK)->Iterations(20'000);

}  // namespace
}  // namespace corvantis
