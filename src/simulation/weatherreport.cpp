/*
 * Sums up a forecast by testing it against the weather kinds. GravestOf, IsSevere and WindiestSlot
 * build on Appears, while the icon functions judge one slot at a time. Warnings take their limits
 * from the configuration, precipitation pictures from the kind's own look.
 */
#include "simulation/weatherreport.h"

#include <algorithm>

#include "config/config.h"
#include "config/weatherconfig.h"

namespace corvantis {

bool Appears(WeatherConditionType condition, const WeatherForecast& weather) {
  const WeatherNotifications& limits = *Config::instance().devConfig.weatherNotifications;
  const WeatherKind& kind = WeatherKind::Of(condition);
  // The condition's kind must have a warning. Its limit is a pointer to a member of
  // WeatherNotifications; without one, ALWAYS takes its place.
  return kind.Reaches(kind.warning->limit ? limits.*kind.warning->limit : WeatherKind::ALWAYS, weather);
}

std::optional<WeatherConditionType> GravestOf(const WeatherForecast& weather) {
  // The first condition that appears wins, so the order of the enumerators decides which is
  // gravest.
  for (const auto& [name, value] : EnumeratorsOf(WeatherConditionType()))
    if (const auto condition = static_cast<WeatherConditionType>(value); Appears(condition, weather)) return condition;
  return std::nullopt;
}

bool IsSevere(const WeatherForecast& weather) {
  return std::ranges::any_of(WeatherKind::All(), [&](const WeatherKind& kind) {
    // Kinds without a limit are left out, as Appears would hold them against ALWAYS.
    return kind.warning && kind.warning->limit && Appears(kind.warning->type, weather);
  });
}

int WindiestSlot(const WeatherForecast& weather) {
  const bool hasStorm = Appears(WeatherConditionType::Storm, weather);
  int windiest = -1;
  // If only slots 0 and 2 have the storm, with winds of 5 and 9, slot 2 wins even over 12 in slot
  // 1. Without a storm, the slots whose flag is false compete. A tie goes to the earlier slot.
  for (int slot = 0; slot < FORECAST_DIV; ++slot)
    if (weather.storm[slot] == hasStorm && (windiest < 0 || weather.windSpeed[slot] > weather.windSpeed[windiest]))
      windiest = slot;
  return windiest;
}

std::array<WeatherIcon, FORECAST_DIV> WeatherIcon::GetWeatherIcons(const WeatherForecast& weather, bool day) {
  std::array<WeatherIcon, FORECAST_DIV> icons;
  for (int i = 0; i < FORECAST_DIV; ++i)
    icons[i] = {day, GetCloudsType(weather.clouds[i]), GetPrecipitationType(weather, i)};
  return icons;
}

CloudsType WeatherIcon::GetCloudsType(float clouds) {
  // A bound belongs to the class above it: 33 is CLOUDY and 66 is OVERCAST.
  return clouds < 33 ? CloudsType::NONE : clouds < 66 ? CloudsType::CLOUDY : CloudsType::OVERCAST;
}

PrecipitationType WeatherIcon::GetPrecipitationType(const WeatherForecast& weather, int slot) {
  // Where several kinds exceed their bound, the first in the order of All() gives the picture.
  for (const WeatherKind& kind : WeatherKind::All())
    if (kind.look && kind.Exceeds(kind.look->above, weather, slot)) return kind.look->precipitation;
  return PrecipitationType::NONE;
}

}  // namespace corvantis
