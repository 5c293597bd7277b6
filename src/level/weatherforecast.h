#pragma once
#include <array>

#include "engine/base/members.h"

namespace corvantis {

inline constexpr int FORECAST_DIV = 12;  // slots of a duty

// The weather of one duty, slot by slot.
struct WeatherForecast {
  static constexpr const char* typeName = "WeatherForecast";
  static void Describe(engine::Members<WeatherForecast>& members);

  using Series = std::array<float, FORECAST_DIV>;
  static const WeatherForecast DEFAULT_CONDITIONS;  // mild, dry and calm

  Series temperature{};    // °C
  Series precipitation{};  // mm/h
  Series windSpeed{};      // m/s
  Series windDir{};        // degrees, not wrapped
  Series clouds{};         // per cent, not clamped
  std::array<bool, FORECAST_DIV> storm{};
  bool changeRainToSnow = false;
};

}  // namespace corvantis
