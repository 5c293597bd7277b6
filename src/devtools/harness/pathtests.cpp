#include "devtools/harness/pathtests.h"

#include <algorithm>
#include <stdexcept>

#include "core/collections/random.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "map/paths/path.h"
#include "map/paths/seeker.h"

namespace corvantis {
namespace {

using Searches = std::vector<std::shared_ptr<const Path>>;

std::vector<const Seeker*> AllSeekers() {
  std::vector<const Seeker*> seekers;
  for (const Seeker* seeker : engine::World::Current().FindAll<Seeker>())
    if (seeker->IsActive()) seekers.push_back(seeker);
  return seekers;
}

void CheckCanStart(engine::Routines::Id last) {
  if (engine::World::Current().routines.Running(last)) throw std::runtime_error("the last one is still running");
  if (AllSeekers().empty()) throw std::runtime_error("nothing moves on this map");
}

template <class TargetOf>
void AddSearches(Searches& searches, int times, TargetOf targetOf) {
  for (const Seeker* seeker : AllSeekers()) {
    const engine::Vector3 start = seeker->Object().Position();
    for (int i = 0; i < times; ++i) searches.push_back(seeker->StartPath(start, targetOf(start)));
  }
}

engine::Wait AllDone(const Searches& searches) {
  return engine::Until([&] { return std::ranges::all_of(searches, &Path::isDone); });
}

engine::Routine TimeRounds(PathTests::Target target, int count) {
  using enum PathTests::Target;
  const engine::SystemClock stopwatch;
  Searches searches;
  AddSearches(searches, count, [&](engine::Vector3 start) {
    return target == option1 ? engine::Vector3() : start - engine::Vector3{target == option2 ? 1.f : 10.f, 0, 0};
  });
  co_await AllDone(searches);
  size_t nodes = 0;
  for (const auto& path : searches) nodes += path->nodes.size();
  const double milliseconds = stopwatch.Precise() * 1000;
  engine::Log(
      engine::Format("{0} paths with {1} nodes, time TotalMilliseconds={2:0.0}", searches.size(), nodes, milliseconds));
}

engine::Routine FloodInRounds(int rounds, int timesInFrame, float pause) {
  engine::Log("Start trying broke Astar");
  Searches searches;
  for (int round = 0; round < rounds; ++round) {
    const std::vector<const Seeker*> seekers = AllSeekers();
    std::erase_if(searches, [](const auto& path) { return path->isDone; });
    AddSearches(searches, timesInFrame, [&](engine::Vector3) { return RandomElement(seekers)->Object().Position(); });
    co_await engine::Seconds(pause);
  }
  co_await AllDone(searches);
  engine::Log("End trying broke Astar");
}

}  // namespace

void PathTests::TimeSearches(Target target, int count) {
  CheckCanStart(timing_);
  timing_ = StartRoutine(TimeRounds(target, count));
}

void PathTests::Flood(int rounds, int timesInFrame, float pause) {
  CheckCanStart(flooding_);
  flooding_ = StartRoutine(FloodInRounds(rounds, timesInFrame, pause));
}

}  // namespace corvantis
