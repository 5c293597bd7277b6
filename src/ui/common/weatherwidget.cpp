#include "ui/common/weatherwidget.h"

#include <algorithm>

#include "calendar/daylight.h"
#include "city/records/districtsdata.h"
#include "core/device/displaysettings.h"
#include "duty/gamemanager.h"
#include "model/level/leveldata.h"
#include "model/level/levelevents.h"
#include "ui/common/shifttime.h"

namespace corvantis {
namespace {

bool IsLightAt(engine::DateTime time) { return IsLight(time, GameManager::instance->levelData->districtsData->lat); }

}  // namespace

void WeatherWidget::Created() {
  RefreshOn(LevelDataHelper::WeatherForecastChanged, LevelDataHelper::WeatherTimeChanged,
            GameManager::instance->DutyTimeElapsed,
            DisplaySettings::SettingsChanged);  // the units
}

bool WeatherWidget::IsNight() { return GameManager::instance->levelData->isNight; }

std::array<WeatherIcon, FORECAST_DIV> WeatherWidget::IconsOf(const WeatherForecast& weather) {
  auto icons = WeatherIcon::GetWeatherIcons(weather, !IsNight());
  for (int hour = 0; hour < FORECAST_DIV; ++hour)
    icons[hour].day = IsLightAt(ShiftTime::Start() + std::chrono::hours(hour));
  return icons;
}

WeatherIcon WeatherWidget::IconNow(const WeatherForecast& weather, int slot) {
  WeatherIcon icon = IconsOf(weather)[slot];
  icon.day = IsLightAt(ShiftTime::Now());
  return icon;
}

void WeatherWidget::Refresh() {
  const GameManager& game = *GameManager::instance;
  if (!game.weather) return;
  Show(*game.weather, game.gameMode == GameMode::DUTY ? std::clamp(game.currentWeatherTime, 0, FORECAST_DIV - 1) : 0);
}

}  // namespace corvantis
