/*
 * Lists the climate figures under string keys for the engine's type descriptions; a key is
 * separate from the member's name, so renaming one doesn't rename the other.
 */
#include "map/records/cityclimate.h"

namespace corvantis {

void ClimateTemperature::Describe(engine::Members<ClimateTemperature>& m) {
  using T = ClimateTemperature;
  m("absMax", &T::absMax)("avgMax", &T::avgMax)("avg", &T::avg)("avgMin", &T::avgMin)("absMin", &T::absMin);
  m("dailyAmp", &T::dailyAmp)("frostDays", &T::frostDays);
}

void ClimatePrecipitation::Describe(engine::Members<ClimatePrecipitation>& m) {
  using P = ClimatePrecipitation;
  m("maxP", &P::maxP)("normP", &P::normP)("minP", &P::minP)("wetDays", &P::wetDays);
}

void CityClimate::Describe(engine::Members<CityClimate>& m) {
  // These two are records themselves and bring their own Describe.
  m("temperature", &CityClimate::temperature)("precipitation", &CityClimate::precipitation);
  m("windSpeed", &CityClimate::windSpeed)("clouds", &CityClimate::clouds);
}

}  // namespace corvantis
