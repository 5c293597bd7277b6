// The one clock: frame time, real time and the local date. The application advances it once a frame;
// tests and headless runs do so by hand. Game time is derived from it, elsewhere.
#pragma once
#include <chrono>
#include <cstdint>

namespace engine {

// The wall clock's date and time, as calendars use it.
using DateTime = std::chrono::local_time<std::chrono::milliseconds>;

inline std::chrono::year_month_day DateOf(DateTime time) {
  return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(time));
}

class Clock {
 public:
  virtual ~Clock() = default;

  float FrameTime() const { return frameTime_; }  // seconds the last frame took
  double Time() const { return time_; }           // seconds since the start, at the frame's beginning
  int64_t Frame() const { return frame_; }
  void Advance(double seconds);

  // Seconds since the start, running on inside a frame: for time budgets.
  virtual double Precise() const { return time_; }
  virtual DateTime Now() const { return start + std::chrono::milliseconds(static_cast<int64_t>(time_ * 1000)); }

  // What a clock driven by hand shows at its start.
  DateTime start{std::chrono::local_days{std::chrono::year{2025} / 5 / 9} + std::chrono::hours(8)};

 private:
  float frameTime_ = 0;
  double time_ = 0;
  int64_t frame_ = 0;
};

// Reads the system's clocks.
class SystemClock : public Clock {
 public:
  SystemClock();
  double Precise() const override;
  DateTime Now() const override;

 private:
  std::chrono::steady_clock::time_point started_;
};

// The clock of the running application; one driven by hand where there is none.
Clock& TheClock();
// Null puts a fresh one driven by hand in its place.
void SetClock(Clock* clock);

}  // namespace engine
