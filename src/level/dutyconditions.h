#pragma once
#include <array>
#include <map>

#include "level/incidenttagtype.h"
#include "level/weatherforecast.h"

namespace corvantis {

// How strongly day, night and each kind of weather hold in the slots of a duty.
class DutyConditions {
 public:
  using Modifiers = std::map<IncidentTagType, float>;  // above 0 and up to 1

  void NewWeather(const WeatherForecast& weather, bool isNight);
  // Empty before the first forecast.
  const Modifiers& GetModifiers(int slot) const { return modifiers_.at(slot); }

 private:
  std::array<Modifiers, FORECAST_DIV> modifiers_;
};

}  // namespace corvantis
