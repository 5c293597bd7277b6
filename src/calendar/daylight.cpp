/*
 * Works out the height of the sun from the date, the clock and the latitude, and calls it light
 * while the sun stands higher than DUSK, in degrees against the horizon.
 */
#include "calendar/daylight.h"

#include <cmath>

#include "engine/base/math.h"

namespace corvantis {
namespace {

constexpr double NOON = 12.5;  // of the sun, on most clocks
constexpr float AXIS = 23.44f, DUSK = -4;

float Radians(float degrees) { return degrees * engine::DEGREES_TO_RADIANS; }

}  // namespace

bool IsLight(engine::DateTime time, float latitude) {
  const auto day = std::chrono::floor<std::chrono::days>(time);
  const auto newYear = std::chrono::local_days{engine::DateOf(time).year() / 1 / 1};
  const double hour = std::chrono::duration<double, std::ratio<3600>>(time - day).count();
  // Degrees through the year, shifted by 10 days: day 355 gives 365 / 365 * 360 = 360, where the
  // cosine is 1 and the sun stands furthest south.
  const float season = static_cast<float>((day - newYear).count() + 10) / 365 * 360;
  const float declination = Radians(-AXIS * std::cos(Radians(season)));
  // The sky turns 15 degrees an hour: 18:30 is 6 hours past NOON and gives 90.
  const float turn = Radians(static_cast<float>(hour - NOON) * 15);
  const float height = std::sin(Radians(latitude)) * std::sin(declination) +
                       std::cos(Radians(latitude)) * std::cos(declination) * std::cos(turn);
  return height > std::sin(Radians(DUSK));
}

}  // namespace corvantis
