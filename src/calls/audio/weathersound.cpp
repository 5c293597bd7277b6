#include "calls/audio/weathersound.h"

#include "calendar/weatherkind.h"

namespace corvantis {

std::string_view WeatherSoundOf(const WeatherForecast& forecast, int slot) {
  if (forecast.windSpeed.at(slot) <= 0 && forecast.precipitation.at(slot) <= 0) return {};
  for (size_t strength = 0; strength < WeatherKind::STRENGTHS; ++strength)
    for (const WeatherKind& kind : WeatherKind::All())
      if (const auto& [above, folder] = kind.sounds[strength]; kind.Exceeds(above, forecast, slot)) return folder;
  return {};
}

}  // namespace corvantis
