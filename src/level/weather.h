#pragma once
#include <map>
#include <memory>

#include "level/incidenttagtype.h"

namespace corvantis {

struct ScriptedWeather;
struct WeatherForecast;

namespace LevelDataHelper {

// A forecast of the city's climate for the current duty; mild weather while there is no city.
void NewWeather();
void NewWeather(const ScriptedWeather& scripted);
void UpdateWeatherForecast(std::shared_ptr<WeatherForecast> weatherData);
// The duty has reached this slot of the forecast. Listeners hear of it over the next frames.
void UpdateWeatherTime(int weatherTime);
// How strongly each condition holds in a slot, above 0 and up to 1.
std::map<IncidentTagType, float> GetCurrentWeatherConditions(int time);

}  // namespace LevelDataHelper
}  // namespace corvantis
