#include <benchmark/benchmark.h>

#include "engine/jobs/jobs.h"

namespace {

// From the main thread to a worker and back.
void RunAndDeliver(benchmark::State& state) {
  engine::Jobs jobs;
  std::vector<engine::Job> running(state.range(0));
  int64_t sum = 0;
  for (auto _ : state) {
    for (auto& job : running)
      job = jobs.Run([](std::stop_token) { return 1; }, [&](std::future<int> result) { sum += result.get(); });
    jobs.WaitForAll();
  }
  state.SetItemsProcessed(sum);
}
BENCHMARK(RunAndDeliver)->Arg(1)->Arg(1000);

// What a frame pays for results that wait.
void DeliverWaiting(benchmark::State& state) {
  engine::Jobs jobs(1);
  std::vector<engine::Job> running(state.range(0));
  int64_t sum = 0;
  for (auto _ : state) {
    state.PauseTiming();
    std::promise<void> last;
    for (auto& job : running)
      job = jobs.Run([](std::stop_token) { return 1; }, [&](std::future<int> result) { sum += result.get(); });
    jobs.Post([&] { last.set_value(); }, engine::JobKind::COMPUTING);
    last.get_future().wait();
    state.ResumeTiming();
    jobs.DeliverResults();
  }
  state.SetItemsProcessed(sum);
}
BENCHMARK(DeliverWaiting)->Arg(1000);

// What an empty queue costs every frame.
void DeliverNothing(benchmark::State& state) {
  engine::Jobs jobs;
  for (auto _ : state) jobs.DeliverResults();
}
BENCHMARK(DeliverNothing);

}  // namespace
