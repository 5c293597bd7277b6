// What the game tells about play. AnalyticsTracker hears it.
#pragma once
#include <cstdint>
#include <string>

#include "engine/base/event.h"

namespace corvantis::Analytics {

struct Event {
  std::string category, action, label;
  int64_t value = 0;
};

struct Timing {
  std::string category;
  int64_t microseconds = 0;
  std::string name, label;
};

inline engine::Event<const Event&> LogEvent;
inline engine::Event<const Timing&> LogTiming;
inline engine::Event<const std::string&> LogScreen;

// Measures real time from its making.
class Stopwatch {
 public:
  Stopwatch();
  void Log(std::string category, std::string name, std::string label = {}) const;

 private:
  double start_;
};

}  // namespace corvantis::Analytics
