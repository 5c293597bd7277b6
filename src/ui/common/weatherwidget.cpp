#include "ui/common/weatherwidget.h"

#include <algorithm>

#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "model/level/leveldata.h"
#include "model/level/levelevents.h"

namespace corvantis {

// The game manager has heard of each change before.
void WeatherWidget::Created() {
  LevelDataHelper::WeatherForecastChanged.Add(this, [this](const auto&) { Refresh(); });
  LevelDataHelper::WeatherTimeChanged.Add(this, [this](int) { Refresh(); });
  LXManager::OnLanguageChanged.Add(this, &WeatherWidget::Refresh);
}

bool WeatherWidget::IsNight() { return GameManager::instance->levelData->isNight; }

std::array<WeatherIcon, FORECAST_DIV> WeatherWidget::IconsOf(const WeatherForecast& weather) {
  return WeatherIcon::GetWeatherIcons(weather, !IsNight());
}

void WeatherWidget::Refresh() {
  const GameManager& game = *GameManager::instance;
  if (!IsActive() || !game.weather) return;
  Show(*game.weather, game.gameMode == GameMode::DUTY ? std::clamp(game.currentWeatherTime, 0, FORECAST_DIV - 1) : 0);
}

}  // namespace corvantis
