/*
 * Translates a forecast into tags with a strength for each slot: Day or Night at full strength,
 * and weather tags that grow along a ramp up to 1.
 */
#include "level/dutyconditions.h"

#include <algorithm>

namespace corvantis {

void DutyConditions::NewWeather(const WeatherForecast& weather, bool isNight) {
  using enum IncidentTagType;
  for (int i = 0; i < FORECAST_DIV; ++i) {
    // Starts the slot afresh, so that no tag of the former weather stays.
    Modifiers& slot = modifiers_[i] = {{isNight ? Night : Day, 1}};
    const auto ramp = [&](IncidentTagType tag, float value, float from, float to) {
      // Works downwards too: for Cold at -5, (-5 - 0) / (-10 - 0) is 0.5.
      if (const float share = (value - from) / (to - from); share > 0) slot[tag] = std::min(share, 1.f);
    };
    ramp(Wind, weather.windSpeed[i], 10, 15);
    ramp(Hot, weather.temperature[i], 20, 30);
    ramp(Cold, weather.temperature[i], 0, -10);
    if (weather.changeRainToSnow)
      ramp(Snow, weather.precipitation[i], 0, 2.5f);
    else
      ramp(Rain, weather.precipitation[i], 2.5f, 10);
  }
}

}  // namespace corvantis
