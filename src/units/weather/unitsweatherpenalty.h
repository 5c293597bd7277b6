#pragma once
#include <map>

#include "engine/scene/component.h"
#include "level/incidenttagtype.h"

namespace corvantis {

class VehicleType;
struct WeatherForecast;

// Holds units on the ground while wind, rain or snow are more than their vehicles can take.
class UnitsWeatherPenalty final : public engine::Component {
 public:
  // Wind in m/s, and what falls in mm/h.
  static std::map<IncidentTagType, float> GetConditions(const WeatherForecast& forecast, int slot);
  // The one that is too much for the vehicle, or None.
  static IncidentTagType HoldsUp(const WeatherForecast& forecast, int slot, const VehicleType& vehicle);
  static bool WillBeImmobilized(const WeatherForecast& forecast, int slot, const VehicleType& vehicle) {
    return HoldsUp(forecast, slot, vehicle) != IncidentTagType::None;
  }

 private:
  void Created() override;
  void Evaluate(const WeatherForecast* forecast, int slot);
};

}  // namespace corvantis
