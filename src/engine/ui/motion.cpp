/*
 * Runs a named movement by handing a callback its eased progress, frame by frame.
 */
#include "engine/ui/motion.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/ui/layout/layouts.h"

namespace engine {

Routine Animate(std::string motion, std::function<void(float)> show) {
  const float seconds = Layouts::Current().GetStyles().Seconds(motion);
  float passed = 0;
  do {
    co_await NextFrame();
    passed += TheClock().FrameTime();
    // With half the time left, `show` gets 0.75. The last call gets exactly 1.
    const float left = passed < seconds ? 1 - passed / seconds : 0;
    show(1 - left * left);
  } while (passed < seconds);
}

}  // namespace engine
