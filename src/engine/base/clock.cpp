#include "engine/base/clock.h"

#include <ctime>
#include <memory>

namespace engine {

void Clock::Advance(double seconds) {
  frameTime_ = static_cast<float>(seconds);
  time_ += seconds;
  ++frame_;
}

SystemClock::SystemClock() : started_(std::chrono::steady_clock::now()) {}

double SystemClock::Precise() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - started_).count();
}

DateTime SystemClock::Now() const {
  const auto now = std::chrono::time_point_cast<std::chrono::milliseconds>(std::chrono::system_clock::now());
  const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
  std::tm local{};
  localtime_r(&seconds, &local);
  return DateTime(now.time_since_epoch() + std::chrono::seconds(local.tm_gmtoff));
}

namespace {
std::unique_ptr<Clock> byHand = std::make_unique<Clock>();
Clock* current = nullptr;
}  // namespace

Clock& TheClock() { return current ? *current : *byHand; }

void SetClock(Clock* clock) {
  if (!clock) byHand = std::make_unique<Clock>();
  current = clock;
}

}  // namespace engine
