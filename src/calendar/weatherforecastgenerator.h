#pragma once
#include <memory>

#include "map/records/cityclimate.h"

namespace corvantis {

struct ScriptedWeather;
struct WeatherForecast;

// Makes the weather of a duty from a city's climate. Months count from 1.
class WeatherForecastGenerator {
 public:
  explicit WeatherForecastGenerator(const CityClimate& climate) : climate_(climate) {}

  std::shared_ptr<WeatherForecast> Generate(int month, bool isDay) const;
  std::shared_ptr<WeatherForecast> Generate(const ScriptedWeather& scripted, int month, bool isDay) const;

 private:
  CityClimate climate_;
};

}  // namespace corvantis
