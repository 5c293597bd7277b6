// The rules of a duty in the largest city, without a window. Counters hold milliseconds of the processor.
#include <benchmark/benchmark.h>

#include <ctime>
#include <numeric>

#include "devtools/autoplay/calltaker.h"
#include "devtools/autoplay/dutyplayer.h"
#include "engine/ui/canvas.h"
#include "support/unitgame.h"
#include "units/movement/movetask.h"

namespace corvantis {
namespace {

// A city with a given number of units on random roads and helpers that keep them at work. The
// benchmarks call KeepBusy between timed frames and TimedFrame for the frames themselves, so
// handing out work isn't counted, only what follows from it.
class BusyDuty : public UnitGame {
 public:
  explicit BusyDuty(int units, Screens screens = Screens::NONE) : UnitGame("vancouver", screens) {
    const char* vehicles[] = {"ve_polcar", "ve_medvan", "ve_firetruck"};
    // Vehicles take turns, so each service has units for Dispatch to find: 200 units make 67 of
    // the first kind, 67 of the second and 66 of the third.
    for (int i = 0; i < units; ++i) AddUnit(vehicles[i % std::size(vehicles)]).PlaceAt(RandomRoad());
  }

  // std::clock counts the processor time of the process, not the time on the wall, so a frame that
  // sleeps costs nothing for it. Drawing the canvases belongs to the frame, and DoNotOptimize
  // keeps the compiler from dropping results that nobody reads.
  double TimedFrame() {
    const std::clock_t before = std::clock();
    application.Frame();
    for (engine::Canvas* canvas : engine::Canvas::All()) benchmark::DoNotOptimize(canvas->Draw());
    return 1000.0 * static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
  }

  // Each scene without one gets the first idle unit of a service that it needs.
  void Dispatch() {
    // Goes over a copy, so the loop stays valid even if an order changes the game's own list.
    for (Scene* scene : std::vector(Game().sceneList)) {
      const auto fits = [&](const Unit* unit) {
        return !unit->GetTaskExecuter().HasAnyTask() &&
               HasAll(scene->sceneType, GetMatchingSceneType(unit->SquadType()));
      };
      if (scene->HasEnded() || scene->playerReacted || !scene->unitsOnWay.empty()) continue;
      // The search starts anew for each scene, and a unit that has a task by then is passed over.
      // If none fits, the scene waits for the next call.
      if (const auto unit = std::ranges::find_if(Game().unitList, fits); unit != Game().unitList.end())
        Orders().MoveUnitsToScene({*unit}, *scene, {}, true);
    }
  }

  // The order matters: new scenes come first, then Dispatch picks from the idle units, and only
  // the rest drive to random places. If the random drives came first, they would take the idle
  // units that Dispatch needs.
  void KeepBusy(size_t scenes) {
    const char* types[] = {"rep_shoplifting", "rep_fall", "rep_binfire", "rep_caraccident"};
    for (size_t i = Game().sceneList.size(); i < scenes; ++i)
      Game().incidentSpawner->SpawnIncident(types[spawned_++ % 4]);
    Dispatch();
    for (Unit* unit : Game().unitList)
      if (!unit->GetTaskExecuter().HasAnyTask()) unit->MoveToPosition(RandomRoad(), true);
  }

 private:
  size_t spawned_ = 0;
};

// With screens both lists are open, and the time includes what the canvases make for the renderer.
void FrameOf200UnitsAnd100Scenes(benchmark::State& state, Screens screens) {
  BusyDuty game(200, screens);
  game.StartQuietDuty();
  game.KeepBusy(100);
  game.Frames(30);
  std::vector<double> times;
  for (auto _ : state) {
    // Runs before frames 0, 30, 60 and so on, outside the timed part.
    if (times.size() % 30 == 0) game.KeepBusy(100);
    times.push_back(game.TimedFrame());
    // TimedFrame gives milliseconds, but the library wants seconds.
    state.SetIterationTime(times.back() / 1000);
  }
  state.counters["worst"] = std::ranges::max(times);
}
BENCHMARK_CAPTURE(FrameOf200UnitsAnd100Scenes, rules, Screens::NONE)
    ->Iterations(6000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameOf200UnitsAnd100Scenes, screens, Screens::ALL)
    ->Iterations(1500)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// At the highest speed.
void WholeDuty(benchmark::State& state) {
  BusyDuty game(20);
  for (auto _ : state) {
    game.StartDuty();
    DutyPlayer player(game.Game());
    CallTaker callTaker(*game.Game().callWindow);
    // The comma operator runs both helpers at each check, and only its last operand, the end of
    // the duty, decides whether to stop.
    game.PlayUntil([&] { return callTaker.AnswerCalls(), player.SendSquads(), !game.IsOnDuty(); });
  }
}
BENCHMARK(WholeDuty)->Iterations(1)->Unit(benchmark::kSecond);

// Each to a random place of the whole city.
void RoutesOf200OrdersAtOnce(benchmark::State& state) {
  BusyDuty game(200);
  game.StartQuietDuty();
  const auto waitsForRoute = [](const Unit* unit) {
    const TaskExecuter& tasks = unit->GetTaskExecuter();
    return tasks.Current<MoveTask>() && tasks.Current<MoveTask>()->RouteAhead().empty();
  };
  size_t frames = 0;
  double worst = 0;
  for (auto _ : state) {
    for (Unit* unit : game.Game().unitList) unit->MoveToPosition(game.RandomRoad(), true);
    std::vector<double> times;
    while (std::ranges::any_of(game.Game().unitList, waitsForRoute)) times.push_back(game.TimedFrame());
    frames = std::max(frames, times.size());
    // The maximum needs at least one frame, so some unit must still be waiting right after the
    // orders.
    worst = std::max(worst, std::ranges::max(times));
    // One iteration is the processor time of all frames until the last unit has its route.
    state.SetIterationTime(std::accumulate(times.begin(), times.end(), 0.0) / 1000);
  }
  state.counters["frames"] = static_cast<double>(frames);
  state.counters["worstFrame"] = worst;
}
BENCHMARK(RoutesOf200OrdersAtOnce)->Iterations(10)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace corvantis
