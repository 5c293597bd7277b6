/*
 * Checks which sound is picked from the wind, rain, storm and snow of a single entry in a
 * forecast.
 */
#include "calls/audio/weathersound.h"

#include <gtest/gtest.h>

#include "level/weatherforecast.h"

namespace corvantis {
namespace {

TEST(WeatherSound, TheStrongerOfWindAndRainIsHeard) {
  const struct {
    float wind, rain;
    bool storm, snow;
    std::string_view sound;
  } cases[] = {
      {5, 0, false, false, ""},
      {0, 0, true, true, ""},
      {6, 1, false, false, "Rain/Light"},
      {11, 1, false, false, "Wind/Medium"},
      {16, 11, false, false, "Rain/Strong"},
      {3, 1, true, false, "Storm"},
      {16, 0, true, false, "Wind/Strong"},
      {0, 11, false, true, "Wind/Medium"},
  };
  // With snow, a precipitation of 11 gives the medium wind sound instead of the strong rain one. A
  // storm is heard over light rain, but without rain a wind of 16 prevails.
  for (const auto& one : cases) {
    WeatherForecast forecast{.changeRainToSnow = one.snow};
    forecast.windSpeed[2] = one.wind, forecast.precipitation[2] = one.rain, forecast.storm[2] = one.storm;
    EXPECT_EQ(WeatherSoundOf(forecast, 2), one.sound) << one.wind << ", " << one.rain;
  }
}

}  // namespace
}  // namespace corvantis
