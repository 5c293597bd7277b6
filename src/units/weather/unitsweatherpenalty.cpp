#include "units/weather/unitsweatherpenalty.h"

#include "calendar/weatherkind.h"
#include "catalogue/vehicletype.h"
#include "game/gamemanager.h"
#include "level/levelevents.h"
#include "level/weatherforecast.h"
#include "staff/squad.h"
#include "units/map/unit.h"

namespace corvantis {

std::map<IncidentTagType, float> UnitsWeatherPenalty::GetConditions(const WeatherForecast& forecast, int slot) {
  std::map<IncidentTagType, float> conditions;
  for (const WeatherKind& kind : WeatherKind::All())
    if (const auto amount = kind.amount(forecast, slot); amount && kind.holdsUpVehicles) conditions[kind.tag] = *amount;
  return conditions;
}

IncidentTagType UnitsWeatherPenalty::HoldsUp(const WeatherForecast& forecast, int slot, const VehicleType& vehicle) {
  for (const auto& [condition, amount] : GetConditions(forecast, slot)) {
    const auto limit = vehicle.immobilizedBy.find(condition);
    if (limit != vehicle.immobilizedBy.end() && amount >= limit->second) return condition;
  }
  return IncidentTagType::None;
}

void UnitsWeatherPenalty::Created() {
  LevelDataHelper::WeatherForecastChanged.Add(
      this, [this](const std::shared_ptr<WeatherForecast>& forecast) { Evaluate(forecast.get(), 0); });
  LevelDataHelper::WeatherTimeChanged.Add(this,
                                          [this](int slot) { Evaluate(GameManager::instance->weather.get(), slot); });
}

void UnitsWeatherPenalty::Evaluate(const WeatherForecast* forecast, int slot) {
  for (Unit* unit : std::vector(GameManager::instance->unitList))
    if (forecast && WillBeImmobilized(*forecast, slot, *unit->squad->GetVehicleType()))
      unit->MakeImmobile(Hindrance::WEATHER);
    else
      unit->MakeMobile(Hindrance::WEATHER);
}

}  // namespace corvantis
