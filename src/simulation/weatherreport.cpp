#include "simulation/weatherreport.h"

#include <algorithm>

#include "config/config.h"
#include "config/weatherconfig.h"

namespace corvantis {
namespace {

constexpr WeatherConditionType SEVERE[] = {WeatherConditionType::Heat, WeatherConditionType::Frost,
                                           WeatherConditionType::Gale, WeatherConditionType::HeavyRain,
                                           WeatherConditionType::HeavySnow};

}  // namespace

bool Appears(WeatherConditionType condition, const WeatherForecast& weather) {
  using enum WeatherConditionType;
  const WeatherNotifications& limits = *Config::instance().devConfig.weatherNotifications;
  switch (condition) {
    case Storm:
      return std::ranges::max(weather.storm);
    case Heat:
      return std::ranges::max(weather.temperature) >= limits.hotTmpC;
    case Frost:
      return std::ranges::min(weather.temperature) <= limits.coldTmpC;
    case Gale:
      return std::ranges::max(weather.windSpeed) >= limits.windSpeedMs;
    case HeavyRain:
    case HeavySnow:
      return weather.changeRainToSnow == (condition == HeavySnow) &&
             std::ranges::max(weather.precipitation) >= limits.rainAmountMm;
  }
  return false;
}

std::optional<WeatherConditionType> GravestOf(const WeatherForecast& weather) {
  if (Appears(WeatherConditionType::Storm, weather)) return WeatherConditionType::Storm;
  const auto first = std::ranges::find_if(SEVERE, [&](auto condition) { return Appears(condition, weather); });
  return first == std::end(SEVERE) ? std::nullopt : std::optional(*first);
}

bool IsSevere(const WeatherForecast& weather) {
  return std::ranges::any_of(SEVERE, [&](auto condition) { return Appears(condition, weather); });
}

int WindiestSlot(const WeatherForecast& weather) {
  const bool hasStorm = Appears(WeatherConditionType::Storm, weather);
  int windiest = -1;
  for (int slot = 0; slot < FORECAST_DIV; ++slot)
    if (weather.storm[slot] == hasStorm && (windiest < 0 || weather.windSpeed[slot] > weather.windSpeed[windiest]))
      windiest = slot;
  return windiest;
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
