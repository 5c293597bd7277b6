#include "level/dutyconditions.h"

#include "calendar/weatherkind.h"

namespace corvantis {

void DutyConditions::NewWeather(const WeatherForecast& weather, bool isNight) {
  for (int i = 0; i < FORECAST_DIV; ++i) {
    Modifiers& slot = modifiers_[i] = {{isNight ? IncidentTagType::Night : IncidentTagType::Day, 1}};
    for (const WeatherKind& kind : WeatherKind::All())
      if (const float strength = kind.StrengthIn(weather, i); strength > 0) slot[kind.tag] = strength;
  }
}

}  // namespace corvantis
