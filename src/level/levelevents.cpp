#include "level/levelevents.h"

#include "engine/base/clock.h"
#include "level/playthrough.h"

namespace corvantis::LevelDataHelper {
namespace {

engine::Routine InvokeRoutine(std::vector<std::function<void(int)>> handlers, int data, float maxFrameTime) {
  double frameStart = engine::TheClock().Precise();
  for (const auto& handler : handlers) {
    handler(data);
    if (engine::TheClock().Precise() - frameStart <= maxFrameTime) continue;
    co_await engine::NextFrame();
    frameStart = engine::TheClock().Precise();
  }
}

}  // namespace

void CoroutinedInvoke(const engine::Event<int>& event, int data, float maxFrameTime) {
  if (Playthrough::current)
    Playthrough::current->StartRoutine(InvokeRoutine(event.OneByOne(), data, maxFrameTime));
  else
    event(data);
}

}  // namespace corvantis::LevelDataHelper
