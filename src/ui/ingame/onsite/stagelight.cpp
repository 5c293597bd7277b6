#include "ui/ingame/onsite/stagelight.h"

#include <algorithm>
#include <chrono>
#include <iterator>
#include <numeric>

#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "level/weatherforecast.h"
#include "onsite/onsitescene.h"
#include "scenarios/dutystory.h"
#include "ui/common/shifttime.h"

namespace corvantis {
namespace {

constexpr engine::Color NIGHT{0.50f, 0.55f, 0.64f}, TWILIGHT{0.80f, 0.72f, 0.72f}, DAY = engine::WHITE;

constexpr float SNOW_SHINE = 0.25f, THINGS_SHINE = 0.15f;  // in the dark
constexpr float COVERING_SNOW = 2.5f;                      // mm of water
constexpr float WETTING_RAIN = 0.5f;                       // mm/h

float SnowOnGround(const WeatherForecast& weather, int slot) {
  if (!weather.changeRainToSnow) return 0;
  const auto first = weather.precipitation.begin();
  return std::min(std::accumulate(first, first + slot + 1, 0.f) / COVERING_SNOW, 1.f);
}

float WetnessOfGround(const WeatherForecast& weather, int slot) {
  if (weather.changeRainToSnow) return 0;
  const float before = slot > 0 ? weather.precipitation.at(slot - 1) / 2 : 0;
  return std::min(std::max(weather.precipitation.at(slot), before) / WETTING_RAIN, 1.f);
}

struct Hour {
  float hour;
  StageLight light;
};
// The forecast's night lasts from 8 to 8.
constexpr Hour HOURS[] = {
    {0, {NIGHT, 1}}, {6, {NIGHT, 1}},        {7.8f, {TWILIGHT, 0.5f}}, {8, {DAY, 0}},
    {17, {DAY, 0}},  {20, {TWILIGHT, 0.5f}}, {21.5f, {NIGHT, 1}},      {24, {NIGHT, 1}},
};

}  // namespace

engine::Color StageLight::OfSnow() const { return Lerp(sky, engine::WHITE, SNOW_SHINE).WithAlpha(snow); }

engine::Color StageLight::OfThings(bool areIndoors) const {
  return Lerp(sky, engine::WHITE, areIndoors ? std::max(lamps, THINGS_SHINE) : THINGS_SHINE);
}

StageLight StageLight::At(engine::DateTime time) {
  using Hours = std::chrono::duration<float, std::chrono::hours::period>;
  const float hour = Hours(time - std::chrono::floor<std::chrono::days>(time)).count();
  const Hour* next = std::ranges::upper_bound(HOURS, hour, {}, &Hour::hour);
  const Hour& last = *std::prev(next);
  const float part = engine::InverseLerp(last.hour, next->hour, hour);
  return {Lerp(last.light.sky, next->light.sky, part), engine::Lerp(last.light.lamps, next->light.lamps, part)};
}

StageLight StageLight::On(const OnsiteScene& stage) {
  StageLight light = At(std::chrono::floor<std::chrono::minutes>(ShiftTime::Now()));
  const auto& dark = GameManager::instance->story->disasters.darkDistricts;
  if (std::ranges::count(dark, stage.sceneMarker->MyDistrict())) light.lamps = 0;
  if (const GameManager& game = *GameManager::instance; game.weather) {
    light.snow = SnowOnGround(*game.weather, game.currentWeatherTime);
    light.rain = WetnessOfGround(*game.weather, game.currentWeatherTime);
  }
  return light;
}

}  // namespace corvantis
