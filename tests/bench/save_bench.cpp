// A game of 100 duties in the largest city: 60 squads, 80 kinds of incidents a duty.
#include <benchmark/benchmark.h>

#include "engine/base/log.h"
#include "engine/jobs/jobs.h"
#include "level/leveldatahelper.h"
#include "level/menuchoices.h"
#include "map/records/builtincities.h"
#include "support/centre.h"

namespace corvantis {
namespace {

// Plays the long game in its constructor, so a benchmark that makes one before its loop doesn't
// time it.
struct LongGame {
  // Declared before the level, so it is destroyed after it.
  engine::Jobs jobs;
  RunningLevel running;

  LongGame() {
    engine::SetTerminalLogLevel(engine::LogLevel::ERROR);
    const auto city = BuiltinCities::ReadDistricts("liechtenstein");
    RunningLevel::Game().SetLevelData(LevelDataHelper::Init(city, city, MenuChoices()));
    AddSquads(60);
    RunningLevel::Game().StartInManagementDeployment(true);
    for (int duty = 0; duty < 100; ++duty) {
      PlayDuty(80);
      // Finishes the work of one duty before the next begins, so that jobs don't pile up over the
      // hundred.
      jobs.WaitForAll();
    }
  }
};

// What the player's frame pays.
void AutosaveFrame(benchmark::State& state) {
  LongGame game;
  for (auto _ : state) {
    GameSaves::Autosave();
    state.PauseTiming();
    // The rest of the save runs in jobs. Waiting with the clock stopped keeps it out of the time
    // and out of the next autosave's way.
    game.jobs.WaitForAll();
    state.ResumeTiming();
  }
  state.counters["MB"] = static_cast<double>(GameSaves::LastLevelDataSave().size()) / 1e6;
}
BENCHMARK(AutosaveFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(30);

void SaveToDisk(benchmark::State& state) {
  const LongGame game;
  for (auto _ : state) {
    GameSaves::Autosave();
    // Here the clock runs until the file is written, so this is the whole cost of a save.
    GameSaves::FinishWriting();
  }
}
BENCHMARK(SaveToDisk)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(30);

void LoadSavedLevel(benchmark::State& state) {
  const LongGame game;
  // There must be a save by now, or there is no path to take.
  const std::filesystem::path file = *GameSaves::GetLastSavePath();
  for (auto _ : state)
    if (!GameSaves::ReadSave(file)) state.SkipWithError("the level didn't come back");
}
BENCHMARK(LoadSavedLevel)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(30);

// What the menu's list asks for.
void ListHundredSaves(benchmark::State& state) {
  const LongGame game;
  const std::filesystem::path file = *GameSaves::GetLastSavePath();
  // Fills slots 1 to 99, which together with the copied save makes 100. copy_file fails if its
  // target exists, so these slots have to be free.
  for (int slot = 1; slot < 100; ++slot)
    std::filesystem::copy_file(file, GameSaves::GetSavePath(GameSaves::GetSaveFileFromSlot(slot)));
  GameSaves::TryLoadSaveData();  // makes their infos
  for (auto _ : state)
    if (GameSaves::TryLoadSaveData().size() != 100) state.SkipWithError("some aren't listed");
}
BENCHMARK(ListHundredSaves)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(30);

}  // namespace
}  // namespace corvantis
