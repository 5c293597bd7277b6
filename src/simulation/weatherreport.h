// What displays and alerts make of a forecast.
#pragma once
#include <array>
#include <optional>

#include "calendar/weatherkind.h"
#include "level/weatherforecast.h"

namespace corvantis {

// In any slot.
bool Appears(WeatherConditionType condition, const WeatherForecast& weather);
std::optional<WeatherConditionType> GravestOf(const WeatherForecast& weather);
// Beyond the limits of the configuration, which know nothing of storms.
bool IsSevere(const WeatherForecast& weather);
int WindiestSlot(const WeatherForecast& weather);  // of its storm, where it has one

enum class CloudsType { NONE, CLOUDY, OVERCAST };

// Which picture stands for a slot.
struct WeatherIcon {
  static std::array<WeatherIcon, FORECAST_DIV> GetWeatherIcons(const WeatherForecast& weather, bool day);
  static CloudsType GetCloudsType(float clouds);
  static PrecipitationType GetPrecipitationType(const WeatherForecast& weather, int slot);

  bool day = true;
  CloudsType clouds = CloudsType::NONE;
  PrecipitationType precipitation = PrecipitationType::NONE;
};

namespace WeatherConverter {

constexpr float CelsiusToFahrenheit(float celsius) { return celsius * 1.8f + 32; }
constexpr float MetersPerSecondToMilesPerHour(float speed) { return speed * 2.2369f; }
constexpr float MillimetersPerHourToInchesPerHour(float rain) { return rain / 25.4f; }

}  // namespace WeatherConverter
}  // namespace corvantis
