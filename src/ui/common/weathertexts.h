// The weather in the player's words and units.
#pragma once
#include <string>

#include "simulation/weatherreport.h"

namespace corvantis::WeatherTexts {

// From °C, mm/h and m/s.
float TemperatureInUnits(float celsius);
float PrecipitationInUnits(float rain);
float WindSpeedInUnits(float speed);
std::string GetTemperature(float celsius);
std::string GetPrecipitation(float rain);
std::string GetWindSpeed(float speed);
// Of a label that names a unit: "Wind [m/s]" or "Wind [mph]".
std::string WeatherStaticTranslate(std::string label);

// Whether rain or wind is more than a rounding error.
bool IsNoticeable(float amount);
// Where a wind comes from that blows towards this bearing: "southwest". Empty for what is no number.
std::string WindOrigin(float degrees);
std::string GetWindDescription(float speed, float degrees);     // "Strong southwest"
std::string GetWind(const WeatherForecast& weather, int slot);  // "Light wind from the west"

struct Look {
  std::string icon, name;
};
Look GetWeatherUIInfo(const WeatherIcon& weather, float celsius);

}  // namespace corvantis::WeatherTexts
