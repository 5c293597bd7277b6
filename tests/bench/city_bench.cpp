#include <benchmark/benchmark.h>

#include "city/district.h"
#include "city/location.h"
#include "core/math/vectors.h"
#include "support/citymodel.h"

namespace corvantis {
namespace {

const CityPlan& Plan() {
  static const CityPlan plan = CityPlan::Shipped("neubrandenburg");
  return plan;
}

std::vector<engine::Vector3> PointsIn(const CityArea& city) {
  engine::SeededRandom random(3);
  std::vector<engine::Vector3> points;
  while (points.size() < 4096)
    if (const auto point = Plan().RandomPoint(random); city.GetDistrictForPoint(ToVector2WithoutY(point)))
      points.push_back(point);
  return points;
}

// From shapes in world coordinates to districts that know their roads; the road graph is another's work.
void BuildCityModel(benchmark::State& state) {
  const auto graph = CityModel(Plan()).graph;
  for (auto _ : state) {
    SpawnedPois saved;
    CityAreaFactory factory = Plan().Factory(saved);
    factory.Build();
    factory.Finish(saved)->AddNavConnectionsToPois(graph);
  }
}
BENCHMARK(BuildCityModel)->Unit(benchmark::kMillisecond);

void ClosestPointOfInterest(benchmark::State& state, PoiType type) {
  CityModel model(Plan());
  const auto points = PointsIn(*model.city);
  size_t next = 0;
  for (auto _ : state) benchmark::DoNotOptimize(model.Closest(type, points[next++ % points.size()]));
}
BENCHMARK_CAPTURE(ClosestPointOfInterest, building, PoiType::BUILDING)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ClosestPointOfInterest, road, PoiType::ROAD)->Unit(benchmark::kMicrosecond);

void AddressLookUp(benchmark::State& state) {
  const CityModel model(Plan());
  const auto points = PointsIn(*model.city);
  size_t next = 0;
  for (auto _ : state) {
    const engine::Vector3 point = points[next++ % points.size()];
    benchmark::DoNotOptimize(Location(model.city->GetDistrictForPoint(ToVector2WithoutY(point)), point, nullptr));
  }
}
BENCHMARK(AddressLookUp)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace corvantis
