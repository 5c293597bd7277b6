/*
 * Measures durations by the engine's precise clock and raises them as timing events.
 */
#include "services/analytics/analytics.h"

#include "engine/base/clock.h"

namespace corvantis::Analytics {

Stopwatch::Stopwatch() : start_(engine::TheClock().Precise()) {}

void Stopwatch::Log(std::string category, std::string name, std::string label) const {
  // Cut to whole milliseconds before scaling: 1.2345 seconds are reported as 1234000 microseconds.
  const auto milliseconds = static_cast<int64_t>((engine::TheClock().Precise() - start_) * 1000);
  LogTiming({std::move(category), milliseconds * 1000, std::move(name), std::move(label)});
}

}  // namespace corvantis::Analytics
