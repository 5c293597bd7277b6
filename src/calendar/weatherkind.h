// All that sets one kind of weather apart from the others: a row for each, in weatherkind.cpp. What files may change
// stands in config/weatherconfig.h, and how much of it a vehicle can take in the catalogue.
#pragma once
#include <array>
#include <limits>
#include <optional>
#include <span>

#include "engine/base/enumerators.h"
#include "level/incidenttagtype.h"
#include "level/weatherforecast.h"

namespace corvantis {

struct WeatherNotifications;

// What players are warned of, the gravest first.
enum class WeatherConditionType { Storm, Heat, Frost, Gale, HeavyRain, HeavySnow };
ENUMERATORS(WeatherConditionType, Storm, Heat, Frost, Gale, HeavyRain, HeavySnow)

enum class PrecipitationType { NONE, SNOW, RAIN, STORM };

struct WeatherKind {
  static constexpr float NEVER = std::numeric_limits<float>::infinity(), ALWAYS = -NEVER;
  static constexpr size_t STRENGTHS = 3;  // of sounds

  struct Range {
    float from, to;
  };
  struct Look {  // of a slot with clouds
    float above;
    PrecipitationType precipitation;
    const char *icon, *sky;  // "weather-" and "text.descriptions." stand before them, " day" or " night" behind the sky
  };
  struct Warning {
    WeatherConditionType type;
    const char* icon;                              // "weather-" stands before it
    float WeatherNotifications::*limit = nullptr;  // the setting from which on players are warned; none: of any
  };
  struct Sound {
    float above = NEVER;
    const char* folder = "";  // below Sounds/WeatherSounds
  };

  // How much of it there is in a slot, in the forecast's units. Nothing: there can't be any.
  using Amount = std::optional<float>;
  Amount (*amount)(const WeatherForecast& weather, int slot);

  IncidentTagType tag = IncidentTagType::None;  // what incidents, stories and vehicles call it
  // From where on incidents depend on it, and where it is at its strongest. Only with a tag.
  Range strength = {};
  bool holdsUpVehicles = false;  // those that can't take it
  float turnsFires = NEVER;      // rain that douses a great fire, wind that drives it
  std::optional<Look> look = {};
  std::optional<Warning> warning = {};
  std::array<Sound, STRENGTHS> sounds = {};  // from the strongest on; the strongest of all kinds is heard

  // Of several the first is shown and heard.
  static std::span<const WeatherKind> All();
  static const WeatherKind& Of(IncidentTagType tag);
  static const WeatherKind& Of(WeatherConditionType warning);

  bool Exceeds(float amount, const WeatherForecast& weather, int slot) const;
  // In any slot. It may grow downwards, as frost does.
  bool Reaches(float amount, const WeatherForecast& weather) const;
  float StrengthIn(const WeatherForecast& weather, int slot) const;  // 0 to 1
};

}  // namespace corvantis
