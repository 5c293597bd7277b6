#include "simulation/weatherreport.h"

namespace corvantis {

bool Appears(WeatherConditionType condition, const WeatherForecast& weather) {
  for (const WeatherKind& kind : WeatherKind::All())
    for (int slot = 0; slot < FORECAST_DIV; ++slot)
      if (kind.warning && kind.warning->type == condition && kind.Exceeds(kind.warning->above, weather, slot))
        return true;
  return false;
}

const WeatherKind::Warning* GravestOf(const WeatherForecast& weather) {
  for (const WeatherKind& kind : WeatherKind::All())
    if (kind.warning && Appears(kind.warning->type, weather)) return &*kind.warning;
  return nullptr;
}

std::array<WeatherIcon, FORECAST_DIV> WeatherIcon::GetWeatherIcons(const WeatherForecast& weather, bool day) {
  std::array<WeatherIcon, FORECAST_DIV> icons;
  for (int i = 0; i < FORECAST_DIV; ++i)
    icons[i] = {day, GetCloudsType(weather.clouds[i]), GetPrecipitationType(weather, i)};
  return icons;
}

CloudsType WeatherIcon::GetCloudsType(float clouds) {
  return clouds < 33 ? CloudsType::NONE : clouds < 66 ? CloudsType::CLOUDY : CloudsType::OVERCAST;
}

PrecipitationType WeatherIcon::GetPrecipitationType(const WeatherForecast& weather, int slot) {
  for (const WeatherKind& kind : WeatherKind::All())
    if (kind.look && kind.Exceeds(kind.look->above, weather, slot)) return kind.look->precipitation;
  return PrecipitationType::NONE;
}

}  // namespace corvantis
