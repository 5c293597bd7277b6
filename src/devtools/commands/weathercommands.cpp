#include "devtools/commands/gamecommand.h"
#include "game/gamemanager.h"
#include "level/incidenttagtype.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/weather.h"
#include "level/weatherforecast.h"

namespace corvantis {
namespace {

// Listeners may still hold the old forecast.
template <class Change>
void ChangeForecast(Change change) {
  const auto& old = LevelDataHelper::Level().weatherData;
  const auto forecast = std::make_shared<WeatherForecast>(old ? *old : WeatherForecast::DEFAULT_CONDITIONS);
  change(*forecast);
  LevelDataHelper::UpdateWeatherForecast(forecast);
  LevelDataHelper::UpdateWeatherTime(0);
}

void FillSlots(WeatherForecast::Series& series, float value, float least, float most) {
  RequireBetween(value, least, most);
  series.fill(value);
}

void FillTemperature(WeatherForecast& forecast, float degrees) {
  FillSlots(forecast.temperature, degrees, -100, 100);
  forecast.changeRainToSnow = degrees < 0;
}

void SetWeather(float temperature, float precipitation, float windSpeed) {
  ChangeForecast([&](WeatherForecast& forecast) {
    FillTemperature(forecast, temperature);
    FillSlots(forecast.precipitation, precipitation, 0, 500);
    FillSlots(forecast.windSpeed, windSpeed, 0, 200);
  });
}

void SetWind(float speed, float direction) {
  ChangeForecast([&](WeatherForecast& forecast) {
    FillSlots(forecast.windSpeed, speed, 0, 200);
    FillSlots(forecast.windDir, direction, -360, 360);
  });
}

std::string ShowCurrentWeatherTags(int slot) {
  RequireBetween(slot, 0, FORECAST_DIV - 1);
  std::string tags = "Weather tags:";
  for (const auto& [tag, strength] : LevelDataHelper::GetCurrentWeatherConditions(slot))
    tags += engine::Format(" {0} {1:0.00}", engine::NameOf(tag), strength);
  return tags;
}

}  // namespace

GameCommands WeatherCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"SetWeather temperature precipitation windSpeed", CHEAT, GAME, "For the whole duty: °C, mm/h, m/s.", SetWeather},
      {"SetTemperature temperature", CHEAT, GAME, "In °C; below 0 it snows.",
       [](float degrees) { ChangeForecast([&](WeatherForecast& forecast) { FillTemperature(forecast, degrees); }); }},
      {"SetPrecipitation amount", CHEAT, GAME, "In mm/h.",
       [](float amount) {
         ChangeForecast([&](WeatherForecast& forecast) { FillSlots(forecast.precipitation, amount, 0, 500); });
       }},
      {"SetWind speed direction", CHEAT, GAME, "In m/s and degrees.", SetWind},
      {"ShowCurrentWeatherTags slot", DEV, GAME, "The conditions that incidents depend on, in a twelfth of the duty.",
       ShowCurrentWeatherTags},
  };
}

}  // namespace corvantis
