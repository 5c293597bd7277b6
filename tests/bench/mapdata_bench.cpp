#include <benchmark/benchmark.h>

#include "support/builtincity.h"

namespace {

// Every file of the city, read, checked and merged.
void ReadMapData(benchmark::State& state, const char* city) {
  engine::SetTerminalLogLevel(engine::LogLevel::WARNING);
  for (auto _ : state) benchmark::DoNotOptimize(BuiltinCity(city).data);
}
BENCHMARK_CAPTURE(ReadMapData, Neubrandenburg, "neubrandenburg")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadMapData, Liechtenstein, "liechtenstein")->Unit(benchmark::kMillisecond);

}  // namespace
