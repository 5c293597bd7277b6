/*
 * Pairs each series of a scripted weather with the name under which the engine's member
 * description knows it.
 */
#include "calendar/scriptedweather.h"

#include "engine/base/type.h"

namespace corvantis {

void ScriptedWeather::Describe(engine::Members<ScriptedWeather>& m) {
  using C = ScriptedWeather;
  m("precipitation", &C::precipitation)("temperature", &C::temperature)("windSpeed", &C::windSpeed);
  m("windDirection", &C::windDirection)("clouds", &C::clouds)("storm", &C::storm);
}

}  // namespace corvantis
