#pragma once
#include <cstdint>
#include <string>

#include "engine/base/event.h"

namespace corvantis::Analytics {

struct Event {
  std::string category, action, label;
  int64_t value = 0;
};

// For a tracker to subscribe to. The game has none of its own, so nothing leaves the player's machine.
inline engine::Event<const Event&> LogEvent;

}  // namespace corvantis::Analytics
