/*
 * Measures how long a city takes to load while the game keeps drawing frames. Before each load the
 * system is asked to drop the map files from its memory. Two results come out: the whole time on
 * the wall clock, and the longest single frame of all iterations.
 */
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "support/loadedcity.h"

namespace {

using Time = std::chrono::steady_clock;

// A sixtieth of a second.
constexpr std::chrono::microseconds FRAME{16'667};

void DropMapsFromMemory() {
  for (const auto& file : engine::ListFiles(engine::GameFolders().data / "BuiltinMaps")) {
    const int descriptor = open(file.c_str(), O_RDONLY);
    // A length of 0 means up to the end of the file.
    posix_fadvise(descriptor, 0, 0, POSIX_FADV_DONTNEED);
    close(descriptor);
  }
}

// From files that are only on the disk to the loaded map, at 60 frames a second that don't wait for the workers.
void LoadCity(benchmark::State& state, const char* id) {
  engine::SetTerminalLogLevel(engine::LogLevel::WARNING);
  Time::duration longest{};
  for (auto _ : state) {
    HeadlessGame game;
    // Comes after the game is made and before the clock starts, so neither is counted.
    DropMapsFromMemory();
    const auto start = Time::now();
    const LoadedCity city(corvantis::BuiltinCities::ReadDistricts(id));
    while (!city.IsOver()) {
      const auto frame = Time::now();
      game.FrameBesideWorkers();
      longest = std::max(longest, Time::now() - frame);
      // Counts from the frame's start: after 5 ms of work it sleeps about 11.7 ms, after 20 ms not
      // at all.
      std::this_thread::sleep_until(frame + FRAME);
    }
    if (city.failure) state.SkipWithError(city.failure->c_str());
    state.SetIterationTime(std::chrono::duration<double>(Time::now() - start).count());
  }
  state.counters["longest frame ms"] = std::chrono::duration<double, std::milli>(longest).count();
}
BENCHMARK_CAPTURE(LoadCity, Neubrandenburg, "neubrandenburg")->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadCity, Liechtenstein, "liechtenstein")->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadCity, Oswego, "oswego")->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
