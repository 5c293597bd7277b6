/*
 * Defines the default forecast and names the forecast's fields for the engine.
 */
#include "level/weatherforecast.h"

#include "engine/base/type.h"

namespace corvantis {

// Series left out here are 0. Each slot needs its temperature listed, as a missing one would be 0
// degrees.
const WeatherForecast WeatherForecast::DEFAULT_CONDITIONS = {
    .temperature = {18, 18, 18, 18, 18, 18, 18, 18, 18, 18, 18, 18}};

void WeatherForecast::Describe(engine::Members<WeatherForecast>& m) {
  using C = WeatherForecast;
  m("temperature", &C::temperature)("precipitation", &C::precipitation);
  m("windSpeed", &C::windSpeed)("windDir", &C::windDir)("clouds", &C::clouds);
  m("storm", &C::storm)("changeRainToSnow", &C::changeRainToSnow);
}

}  // namespace corvantis
