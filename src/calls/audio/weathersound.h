#pragma once
#include <string_view>

namespace corvantis {

struct WeatherForecast;

// The folder below Sounds/WeatherSounds that fits this slot; empty where the weather makes no sound.
std::string_view WeatherSoundOf(const WeatherForecast& forecast, int slot);

}  // namespace corvantis
