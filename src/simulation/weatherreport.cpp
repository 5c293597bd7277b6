#include "simulation/weatherreport.h"

#include <algorithm>

namespace corvantis {

bool Appears(WeatherConditionType condition, const WeatherForecast& weather) {
  constexpr float HEAT = 30;
  return condition == WeatherConditionType::Storm  ? std::ranges::max(weather.storm)
         : condition == WeatherConditionType::Heat ? std::ranges::max(weather.temperature) > HEAT
                                                   : false;
}

std::optional<WeatherConditionType> GravestOf(const WeatherForecast& weather) {
  for (const auto condition : {WeatherConditionType::Storm, WeatherConditionType::Heat})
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
