/*
 * Measures two waits of the player: from the start of the program to the menu, and from the menu
 * into the city with the most roads. The second uses one game for all iterations and goes back to
 * the menu between them with the clock stopped.
 */
#include <benchmark/benchmark.h>

#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "support/startedgame.h"

namespace corvantis {
namespace {

// Without a window: what only drawing needs isn't made.
void StartToTheMenu(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(StartedGame().Shows("playBtn"));
}
BENCHMARK(StartToTheMenu)->Unit(benchmark::kMillisecond)->UseRealTime();

int RoadsOfCity(const std::string& id) {
  int roads = 0;
  for (const auto city = BuiltinCities::ReadDistricts(id); const auto& area : city->areas) roads += area->roads;
  return roads;
}

// From the menu to management, on all its districts.
void LargestCityReady(benchmark::State& state) {
  StartedGame game;
  // Reads the districts of each city once to add up their roads, before the timing starts.
  const std::string city = std::ranges::max(BuiltinCities::List(), {}, RoadsOfCity);
  state.SetLabel(city);
  for (auto _ : state) {
    StartInBuiltinCity(city);
    game.RunUntil([] { return !SceneLoader::instance->IsLoading(); });
    state.PauseTiming();
    ReturnToMenu();
    // Gives the return to the menu two frames before the next start.
    game.Frames(2);
    state.ResumeTiming();
  }
}
BENCHMARK(LargestCityReady)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace corvantis
