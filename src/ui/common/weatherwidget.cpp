#include "ui/common/weatherwidget.h"

#include <algorithm>

#include "core/device/displaysettings.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/levelevents.h"

namespace corvantis {

void WeatherWidget::Created() {
  RefreshOn(LevelDataHelper::WeatherForecastChanged, LevelDataHelper::WeatherTimeChanged,
            DisplaySettings::SettingsChanged);  // the units
}

bool WeatherWidget::IsNight() { return GameManager::instance->levelData->isNight; }

std::array<WeatherIcon, FORECAST_DIV> WeatherWidget::IconsOf(const WeatherForecast& weather) {
  return WeatherIcon::GetWeatherIcons(weather, !IsNight());
}

void WeatherWidget::Refresh() {
  const GameManager& game = *GameManager::instance;
  if (!game.weather) return;
  Show(*game.weather, game.IsOnDuty() ? std::clamp(game.currentWeatherTime, 0, FORECAST_DIV - 1) : 0);
}

}  // namespace corvantis
