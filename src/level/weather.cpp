/*
 * Makes a forecast, stores it in the level and tells listeners about it, or about the slot the
 * duty has reached. Both forms of NewWeather end in UpdateWeatherForecast, so a new forecast is
 * stored and announced in one place.
 */
#include "level/weather.h"

#include "calendar/scriptedweather.h"
#include "city/cityarea.h"
#include "engine/base/log.h"
#include "level/calendar.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/playthrough.h"
#include "level/weatherforecast.h"

namespace corvantis::LevelDataHelper {

constexpr float WEATHER_SECONDS_PER_FRAME = 0.003f;

void NewWeather() { NewWeather(ScriptedWeather()); }

void NewWeather(const ScriptedWeather& scripted) {
  const int month = DutyMonth();
  const std::shared_ptr<CityArea>& city = Playthrough::current->cityArea;
  // Without a city a fresh copy of the default is made, so the level holds an object of its own
  // and not the shared constant.
  UpdateWeatherForecast(city ? city->GetNewWeather(scripted, month, !Level().isNight)
                             : std::make_shared<WeatherForecast>(WeatherForecast::DEFAULT_CONDITIONS));
}

void UpdateWeatherForecast(std::shared_ptr<WeatherForecast> weatherData) {
  engine::Log("Weather forecast changed");
  // Stored before the event goes out, so a listener that reads the level finds the new forecast.
  Level().weatherData = weatherData;
  WeatherForecastChanged(weatherData);
}

void UpdateWeatherTime(int weatherTime) {
  engine::Log("Weather time changed");
  CoroutinedInvoke(WeatherTimeChanged, weatherTime, WEATHER_SECONDS_PER_FRAME);
}

std::map<IncidentTagType, float> GetCurrentWeatherConditions(int time) {
  return Playthrough::current->dutyConditions.GetModifiers(time);
}

}  // namespace corvantis::LevelDataHelper
