/*
 * Measures how long work has run since its slice began and compares that with the time the
 * settings allow in a frame; Next waits for another frame and begins a new slice.
 */
#include "map/timeslice.h"

#include "config/cityconfig.h"
#include "config/config.h"
#include "engine/base/clock.h"

namespace corvantis {

TimeSlice::TimeSlice() : start_(engine::TheClock().Precise()) {}

bool TimeSlice::IsOver() const {
  return engine::TheClock().Precise() - start_ > Config::instance().devConfig.cityGeometry->generationFrameTime;
}

engine::Routine TimeSlice::Next() {
  co_await engine::NextFrame();
  // Read after the wait, so the time spent waiting does not count as work.
  start_ = engine::TheClock().Precise();
}

}  // namespace corvantis
