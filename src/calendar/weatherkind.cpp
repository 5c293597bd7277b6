/*
 * Holds one table of the kinds of weather, each with its amount, its range of strength and what it
 * shows, warns of and sounds like. Callers fetch a row by tag or warning, or go through them all,
 * and ask it about a forecast. An amount may be missing, which means that this kind doesn't occur
 * at all, and is different from 0. The assertions below tie the table to its enumerations.
 */
#include "calendar/weatherkind.h"

#include <algorithm>

#include "config/weatherconfig.h"
#include "engine/base/enumtable.h"

namespace corvantis {
namespace {

using enum IncidentTagType;
using Amount = WeatherKind::Amount;
using Forecast = WeatherForecast;
using Limits = WeatherNotifications;
using Warning = WeatherConditionType;
constexpr float ALWAYS = WeatherKind::ALWAYS;

// A storm without wind or without rain isn't heard.
Amount Storm(const Forecast& weather, int slot) {
  return weather.storm.at(slot) ? Amount(std::min(weather.windSpeed.at(slot), weather.precipitation.at(slot)))
                                : std::nullopt;
}
// Snowfall and Rainfall share one series, and the forecast's flag gives it to one of them. The
// other has no amount, so even a limit below 0 isn't exceeded.
Amount Snowfall(const Forecast& weather, int slot) {
  return weather.changeRainToSnow ? Amount(weather.precipitation.at(slot)) : std::nullopt;
}
Amount Rainfall(const Forecast& weather, int slot) {
  return weather.changeRainToSnow ? std::nullopt : Amount(weather.precipitation.at(slot));
}
Amount WindSpeed(const Forecast& weather, int slot) { return weather.windSpeed.at(slot); }
Amount Temperature(const Forecast& weather, int slot) { return weather.temperature.at(slot); }

// clang-format off
constexpr WeatherKind KINDS[] = {
    {.amount = Storm, .look = {{ALWAYS, PrecipitationType::STORM, "lightning", "Stormy"}},
     .warning = {{Warning::Storm, "lightning"}}, .sounds = {{{0, "Storm"}}}},
    {.amount = Snowfall, .tag = Snow, .strength = {0, 2.5f}, .holdsUpVehicles = true,
     .look = {{0, PrecipitationType::SNOW, "snowy", "Snowy"}},
     .warning = {{Warning::HeavySnow, "snowy", &Limits::rainAmountMm}}, .sounds = {{{ALWAYS, "Wind/Medium"}}}},
    {.amount = Rainfall, .tag = Rain, .strength = {2.5f, 10}, .holdsUpVehicles = true, .turnsFires = 5,
     .look = {{0, PrecipitationType::RAIN, "rainy", "Rainy"}},
     .warning = {{Warning::HeavyRain, "rainy", &Limits::rainAmountMm}},
     .sounds = {{{10, "Rain/Strong"}, {5, "Rain/Medium"}, {0, "Rain/Light"}}}},
    {.amount = WindSpeed, .tag = Wind, .strength = {10, 15}, .holdsUpVehicles = true, .turnsFires = 5,
     .warning = {{Warning::Gale, "windy", &Limits::windSpeedMs}},
     .sounds = {{{15, "Wind/Strong"}, {10, "Wind/Medium"}, {5, "Wind/Light"}}}},
    {.amount = Temperature, .tag = Hot, .strength = {20, 30},
     .warning = {{Warning::Heat, "sunny", &Limits::hotTmpC}}},
    {.amount = Temperature, .tag = Cold, .strength = {0, -10},
     .warning = {{Warning::Frost, "snowy", &Limits::coldTmpC}}},
};
// clang-format on

constexpr bool Is(const WeatherKind& kind, IncidentTagType tag) { return kind.tag == tag; }
constexpr bool Is(const WeatherKind& kind, WeatherConditionType warning) {
  return kind.warning && kind.warning->type == warning;
}
// Gives the first row that fits, or the end of KINDS where none does, which mustn't be
// dereferenced.
constexpr const WeatherKind* Find(auto wanted) {
  return std::ranges::find_if(KINDS, [=](const WeatherKind& kind) { return Is(kind, wanted); });
}

constexpr bool HasRow(auto wanted) { return Find(wanted) != std::end(KINDS); }
// A new warning or tag without a row stops the build here, before Of could run past the table.
static_assert(engine::AllOf<WeatherConditionType>(HasRow<WeatherConditionType>), "a warning lacks its row");
static_assert(engine::AllOf<IncidentTagType>([](auto tag) { return tag == Day || tag == Night || HasRow(tag); }),
              "a tag lacks its row");

}  // namespace

std::span<const WeatherKind> WeatherKind::All() { return KINDS; }

// Not for Day or Night, which have no row.
const WeatherKind& WeatherKind::Of(IncidentTagType tag) { return *Find(tag); }

const WeatherKind& WeatherKind::Of(WeatherConditionType warning) { return *Find(warning); }

// The limit itself isn't enough: rain of 5 doesn't exceed 5. Without an amount the answer is
// false, whatever the limit.
bool WeatherKind::Exceeds(float limit, const WeatherForecast& weather, int slot) const {
  const Amount found = amount(weather, slot);
  return found && *found > limit;
}

// One slot is enough, and here the limit itself counts. The range of strength tells the direction:
// Cold runs from 0 down to -10, so -7 reaches a limit of -5, while Hot has to climb to its limit.
bool WeatherKind::Reaches(float limit, const WeatherForecast& weather) const {
  for (int slot = 0; slot < FORECAST_DIV; ++slot)
    if (const Amount found = amount(weather, slot))
      if (strength.to < strength.from ? *found <= limit : *found >= limit) return true;
  return false;
}

float WeatherKind::StrengthIn(const WeatherForecast& weather, int slot) const {
  const Amount found = amount(weather, slot);
  // A row without a tag has no strength, and leaves before the division.
  if (tag == None || !found) return 0;
  // Wind of 12 gives (12 - 10) / (15 - 10) = 0.4. For Cold both differences are negative, so -5
  // gives 0.5. Beyond the range it stays at 0 or 1: 35 degrees are Hot at 1, not 1.5.
  return std::clamp((*found - strength.from) / (strength.to - strength.from), 0.f, 1.f);
}

}  // namespace corvantis
