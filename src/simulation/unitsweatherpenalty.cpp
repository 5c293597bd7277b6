/*
 * Grounds units by the weather and frees them again. Created subscribes to changes of the forecast
 * and of the time slot, and both lead to Evaluate, which judges the listed units anew and touches
 * only their WEATHER hindrance.
 */
#include "simulation/unitsweatherpenalty.h"

#include "calendar/weatherforecast.h"
#include "duty/gamemanager.h"
#include "model/catalogue/vehicletype.h"
#include "model/level/levelevents.h"
#include "staff/squad.h"
#include "units/map/unit.h"

namespace corvantis {

bool UnitsWeatherPenalty::WillBeImmobilized(const WeatherForecast& forecast, int slot, const VehicleType& vehicle) {
  const auto reaches = [&](IncidentTagType condition, float value) {
    const auto limit = vehicle.immobilizedBy.find(condition);
    // Reaching the limit is enough: with a limit of 20, a value of 20 grounds the vehicle and 19.9
    // doesn't. A condition without an entry has no effect.
    return limit != vehicle.immobilizedBy.end() && value >= limit->second;
  };
  return reaches(IncidentTagType::Wind, forecast.windSpeed.at(slot)) ||
         reaches(forecast.changeRainToSnow ? IncidentTagType::Snow : IncidentTagType::Rain,
                 forecast.precipitation.at(slot));
}

void UnitsWeatherPenalty::Created() {
  LevelDataHelper::WeatherForecastChanged.Add(
      this, [this](const std::shared_ptr<WeatherForecast>& forecast) { Evaluate(forecast.get(), 0); });
  LevelDataHelper::WeatherTimeChanged.Add(this,
                                          [this](int slot) { Evaluate(GameManager::instance->weather.get(), slot); });
}

void UnitsWeatherPenalty::Evaluate(const WeatherForecast* forecast, int slot) {
  // Walks a copy, so that a change to the list during these calls can't break the loop. Without a
  // forecast, the units are made mobile.
  for (Unit* unit : std::vector(GameManager::instance->unitList))
    forecast && WillBeImmobilized(*forecast, slot, *unit->squad->GetVehicleType())
        ? unit->MakeImmobile(Hindrance::WEATHER)
        : unit->MakeMobile(Hindrance::WEATHER);
}

}  // namespace corvantis
