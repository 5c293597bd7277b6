/*
 * Checks IsLight at hours on the 21st of June and December, for a northern city, a southern one
 * and one beyond the polar circle, where midnight in June is light and an afternoon in December
 * dark.
 */
#include "calendar/daylight.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

// In June and December the 21st lies at or next to the solstice.
engine::DateTime At(int month, int hour) {
  return std::chrono::local_days{std::chrono::year{2025} / month / 21} + std::chrono::hours(hour);
}

TEST(Daylight, FollowsTheSeasonOfTheHemisphere) {
  constexpr float AACHEN = 50.8f, SYDNEY = -33.9f, TROMSO = 69.6f;
  EXPECT_TRUE(IsLight(At(12, 12), AACHEN) && IsLight(At(6, 19), AACHEN) && IsLight(At(6, 5), AACHEN));
  EXPECT_FALSE(IsLight(At(12, 18), AACHEN) || IsLight(At(12, 7), AACHEN) || IsLight(At(6, 0), AACHEN));
  EXPECT_TRUE(IsLight(At(12, 18), SYDNEY));
  EXPECT_FALSE(IsLight(At(6, 18), SYDNEY));
  EXPECT_TRUE(IsLight(At(6, 0), TROMSO));
  EXPECT_FALSE(IsLight(At(12, 15), TROMSO));
}

}  // namespace
}  // namespace corvantis
