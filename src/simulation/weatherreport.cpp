#include "simulation/weatherreport.h"

#include <algorithm>

#include "config/config.h"
#include "config/weatherconfig.h"

namespace corvantis {

bool Appears(WeatherConditionType condition, const WeatherForecast& weather) {
  const WeatherNotifications& limits = *Config::instance().devConfig.weatherNotifications;
  switch (condition) {
    case WeatherConditionType::Storm:
      return std::ranges::max(weather.storm);
    case WeatherConditionType::Heat:
      return std::ranges::max(weather.temperature) >= limits.hotTmpC;
    case WeatherConditionType::Gale:
      return std::ranges::max(weather.windSpeed) >= limits.windSpeedMs;
    case WeatherConditionType::Downpour:
      return std::ranges::max(weather.precipitation) >= limits.rainAmountMm;
    case WeatherConditionType::Frost:
      return std::ranges::min(weather.temperature) <= limits.coldTmpC;
  }
  return false;
}

std::optional<WeatherConditionType> GravestOf(const WeatherForecast& weather) {
  using enum WeatherConditionType;
  // Vehicles get stuck in heavy snow, and few are held by a gale.
  constexpr std::array IN_RAIN = {Storm, Heat, Gale, Downpour, Frost}, IN_SNOW = {Storm, Downpour, Gale, Frost, Heat};
  for (const auto condition : weather.changeRainToSnow ? IN_SNOW : IN_RAIN)
    if (Appears(condition, weather)) return condition;
  return std::nullopt;
}

std::array<WeatherIcon, FORECAST_DIV> WeatherIcon::GetWeatherIcons(const WeatherForecast& weather, bool day) {
  std::array<WeatherIcon, FORECAST_DIV> icons;
  for (int i = 0; i < FORECAST_DIV; ++i)
    icons[i] = {day, GetCloudsType(weather.clouds[i]),
                GetPrecipitationType(weather.storm[i], weather.precipitation[i], weather.changeRainToSnow)};
  return icons;
}

CloudsType WeatherIcon::GetCloudsType(float clouds) {
  return clouds < 33 ? CloudsType::NONE : clouds < 66 ? CloudsType::CLOUDY : CloudsType::OVERCAST;
}

PrecipitationType WeatherIcon::GetPrecipitationType(bool storm, float precipitation, bool snow) {
  if (storm) return PrecipitationType::STORM;
  if (precipitation > 0) return snow ? PrecipitationType::SNOW : PrecipitationType::RAIN;
  return PrecipitationType::NONE;
}

}  // namespace corvantis
