#pragma once
#include <map>

#include "content/incidents/incidenttagtype.h"
#include "engine/scene/component.h"

namespace corvantis {

class VehicleType;
struct WeatherForecast;

// Holds units on the ground while wind, rain or snow are more than their vehicles can take.
class UnitsWeatherPenalty final : public engine::Component {
 public:
  // Wind in m/s, and what falls in mm/h.
  static std::map<IncidentTagType, float> GetConditions(const WeatherForecast& forecast, int slot);
  static bool WillBeImmobilized(const WeatherForecast& forecast, int slot, const VehicleType& vehicle);

 private:
  void Created() override;
  void Evaluate(const WeatherForecast* forecast, int slot);
};

}  // namespace corvantis
