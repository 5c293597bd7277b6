#include "calls/audio/weathersound.h"

#include <utility>

#include "level/weatherforecast.h"

namespace corvantis {

std::string_view WeatherSoundOf(const WeatherForecast& forecast, int slot) {
  const float wind = forecast.windSpeed.at(slot), rain = forecast.precipitation.at(slot);
  if (wind <= 0 && rain <= 0) return {};
  const std::pair<bool, std::string_view> sounds[] = {{forecast.storm.at(slot) && wind > 0 && rain > 0, "Storm"},
                                                      {forecast.changeRainToSnow, "Wind/Medium"},
                                                      {rain > 10, "Rain/Strong"},
                                                      {wind > 15, "Wind/Strong"},
                                                      {rain > 5, "Rain/Medium"},
                                                      {wind > 10, "Wind/Medium"},
                                                      {rain > 0, "Rain/Light"},
                                                      {wind > 5, "Wind/Light"}};
  for (const auto& [fits, folder] : sounds)
    if (fits) return folder;
  return {};
}

}  // namespace corvantis
