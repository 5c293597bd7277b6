#include "calendar/dutyconditions.h"

#include <algorithm>

namespace corvantis {

void DutyConditions::NewWeather(const WeatherForecast& weather, bool isNight, bool isVacation) {
  using enum IncidentTagType;
  for (int i = 0; i < FORECAST_DIV; ++i) {
    Modifiers& slot = modifiers_[i] = {{isNight ? Night : Day, 1}};
    if (isVacation) slot[Vacation] = 1;
    const auto ramp = [&](IncidentTagType tag, float value, float from, float to) {
      if (const float share = (value - from) / (to - from); share > 0) slot[tag] = std::min(share, 1.f);
    };
    constexpr int ELEVEN_IN_THE_MORNING = 3, FIVE_IN_THE_AFTERNOON = 9, TWO_AT_NIGHT = 6;
    if (!isNight && i < ELEVEN_IN_THE_MORNING) slot[Early] = 1;
    if (!isNight && i >= FIVE_IN_THE_AFTERNOON) slot[Evening] = 1;
    if (isNight && i >= TWO_AT_NIGHT) slot[Late] = 1;
    ramp(Wind, weather.windSpeed[i], 10, 15);
    ramp(Clouds, weather.clouds[i], 33, 66);
    ramp(Hot, weather.temperature[i], 20, 30);
    ramp(Cold, weather.temperature[i], 0, -10);
    if (weather.precipitation[i] > 0 && !weather.changeRainToSnow) slot[Drizzle] = 1;
    if (weather.changeRainToSnow)
      ramp(Snow, weather.precipitation[i], 0, 2.5f);
    else
      ramp(Rain, weather.precipitation[i], 2.5f, 10);
  }
}

}  // namespace corvantis
