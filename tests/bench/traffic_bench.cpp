// Jams and the search grid in the largest city.
#include <benchmark/benchmark.h>

#include "city/citytilemap.h"
#include "engine/scene/world.h"
#include "simulation/traffic/roadblockjamcontroller.h"
#include "support/unitgame.h"
#include "units/search/searchgrids.h"

namespace corvantis {
namespace {

// The 101 frames of one step, from the jams' start on, with the overlay made anew.
void StepOf20Jams(benchmark::State& state) {
  UnitGame game("vancouver", Screens::ALL);
  game.StartQuietDuty();
  game.Frames(2);
  RoadblockJamController& jams = *game.Game().roadblockJamController;
  for (int i = 0; i < 20; ++i) jams.StartCongestion(*game.Game().cityArea->GetClosestRoad(game.RandomRoad()));
  for (auto _ : state)
    for (int frame = 0; frame <= RoadblockJamController::UPDATES_TO_CONGESTION_UPDATE; ++frame) jams.CustomUpdate();
  state.counters["jammedRoads"] = static_cast<double>(jams.JammedRoads().size());
}
BENCHMARK(StepOf20Jams)->Iterations(200)->Unit(benchmark::kMillisecond);

void SearchGridSetUp(benchmark::State& state) {
  UnitGame game("vancouver");
  for (auto _ : state) engine::World::Current().Create("grid").Add<SearchGrids>().Init(*game.Game().cityTileMap);
}
BENCHMARK(SearchGridSetUp)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace corvantis
