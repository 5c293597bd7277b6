// The city fire in the largest city.
#include <benchmark/benchmark.h>

#include "city/citytilemap.h"
#include "config/simulationconfig.h"
#include "simulation/fire/cityfire.h"
#include "simulation/gridsparent.h"
#include "support/dutygame.h"

namespace corvantis {
namespace {

// One step with its scenes: the whole cost of the frame in which it comes.
void FireOf2000Cells(benchmark::State& state) {
  DutyGame game("vancouver");
  // Set before the duty starts, so that chance adds no fires to the block lit below.
  Config::instance().devConfig.bigFire->spawnChance = 0;
  game.StartQuietDuty();
  CityFire& fire = *CityFire::Current();
  BigFireGrid& grid = fire.Grid();
  // The block is 50 cells wide and 40 high, which makes 2000, so half of each is taken off the
  // middle of the grid.
  const engine::Vector2Int corner{grid.Width() / 2 - 25, grid.Height() / 2 - 20};
  fire.AddFire(corner);
  for (int i = 0; i < 2000; ++i) {
    // Fills row by row: cell 57 lies 7 to the right of the corner and 1 further in y.
    const engine::Vector2Int cell{corner.x + i % 50, corner.y + i / 50};
    grid.AddFuel(cell, 200);
    grid.Ignite(cell, 200);
  }
  // The fire isn't lit anew between steps, so each step goes on from the last one.
  for (auto _ : state) {
    grid.UpdateFire(1, {.windSpeed = 5});
    fire.Scenes().Update();
  }
  state.counters["burning"] = static_cast<double>(grid.BurningTiles().size());
  state.counters["scenes"] = static_cast<double>(game.Game().sceneList.size());
}
BENCHMARK(FireOf2000Cells)->Iterations(200)->Unit(benchmark::kMillisecond);

void GridsSetUp(benchmark::State& state) {
  DutyGame game("vancouver");
  // Destroying the grids is part of the time.
  for (auto _ : state) GridsParent::Create(*game.Game().cityTileMap).Object().Destroy();
}
BENCHMARK(GridsSetUp)->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace corvantis
