/*
 * Converts by way of whole milliseconds since YEAR_ONE.
 */
#include "calendar/ticks.h"

namespace corvantis {
namespace {

constexpr int64_t TICKS_IN_A_MILLISECOND = 10'000;
constexpr engine::DateTime YEAR_ONE = std::chrono::local_days(std::chrono::year(1) / 1 / 1);

}  // namespace

int64_t ToTicks(engine::DateTime time) { return (time - YEAR_ONE).count() * TICKS_IN_A_MILLISECOND; }

engine::DateTime FromTicks(int64_t ticks) {
  // The division drops what is finer than a millisecond: 19'999 ticks become 1 ms, and ToTicks
  // gives back 10'000.
  return YEAR_ONE + std::chrono::milliseconds(ticks / TICKS_IN_A_MILLISECOND);
}

}  // namespace corvantis
