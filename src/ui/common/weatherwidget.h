#pragma once
#include "engine/scene/component.h"
#include "simulation/weatherreport.h"

namespace corvantis {

// Base of what shows the duty's weather. It is filled when it appears, and whenever the forecast or its hour changes.
class WeatherWidget : public engine::Component {
 protected:
  void Created() override;
  void Enabled() override { Refresh(); }
  virtual void Show(const WeatherForecast& weather, int slot) = 0;

  static bool IsNight();
  static std::array<WeatherIcon, FORECAST_DIV> IconsOf(const WeatherForecast& weather);

 private:
  void Refresh();
};

}  // namespace corvantis
