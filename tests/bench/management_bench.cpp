/*
 * Plays clicks on the management screen with many squads and reports the longest frame that
 * follows. A frame is the game's update plus the drawing of each canvas, measured on the wall
 * clock. One game serves all iterations of a benchmark, so a click meets the state that the
 * earlier ones left.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/ui/canvas.h"
#include "level/economy/account.h"
#include "level/economy/squads.h"
#include "support/managedgame.h"

namespace corvantis {
namespace {

// The frames give slower effects of a click time to show up before the next one comes.
constexpr int SQUADS = 100, FRAMES_AFTER_A_CLICK = 20;

// With what the canvases make for the renderer.
double TimeOneFrame(ManagedGame& game) {
  const auto start = std::chrono::steady_clock::now();
  game.Frames(1);
  for (engine::Canvas* canvas : engine::Canvas::All()) benchmark::DoNotOptimize(canvas->Draw());
  // In seconds, as SetIterationTime wants them.
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The time is that of the longest frame that these clicks bring about, one after the other.
void ClickWithHundredSquads(benchmark::State& state, std::vector<std::string> clicks) {
  ManagedGame game;
  while (std::ssize(game.Level().squads) < SQUADS) LevelDataHelper::AddRandomSquad(ObjectType::POLICE);
  LevelDataHelper::AddMoney(100'000'000);
  // Lets the new squads and the money settle in the interface, so their cost isn't blamed on the
  // first click.
  for (int frame = 0; frame < 60; ++frame) TimeOneFrame(game);
  for (auto _ : state) {
    double longest = 0;
    for (const std::string& name : clicks) {
      // The pointer must be on the element before the console clicks, as the command itself names
      // no target.
      game.PointAt(name);
      game.application.console.Run("click");
      for (int frame = 0; frame < FRAMES_AFTER_A_CLICK; ++frame) longest = std::max(longest, TimeOneFrame(game));
    }
    state.SetIterationTime(longest);
  }
}

// The names after the first become the list of clicks, played in that order.
#define CLICKS(name, ...)                                                                \
  BENCHMARK_CAPTURE(ClickWithHundredSquads, name, std::vector<std::string>{__VA_ARGS__}) \
      ->UseManualTime()                                                                  \
      ->Iterations(5)                                                                    \
      ->Unit(benchmark::kMillisecond)

CLICKS(select, "squadCard#1/handle", "squadCard#2/handle");
CLICKS(shops, "squadCard#1/vehicleButton", "staffTab", "gearTab", "readyMadeTab", "closeShopButton");
CLICKS(newSquad, "newSquadButton", "vehicleShop/row#1/takeButton");
CLICKS(buyGear, "squadCard#1/gearButton", "gearShop/row#1/takeButton");
CLICKS(filter, "squadFilter/filterFire", "squadFilter/filterAll");
CLICKS(tabs, "weatherPanelButton", "squadsPanelButton");

}  // namespace
}  // namespace corvantis
