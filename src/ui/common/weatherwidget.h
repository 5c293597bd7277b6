#pragma once
#include "simulation/weatherreport.h"
#include "ui/toolkit/lazyview.h"

namespace corvantis {

// Base of what shows the duty's weather. It is filled when it appears, and whenever the forecast or its hour changes.
class WeatherWidget : public LazyView {
 protected:
  void Created() override;
  virtual void Show(const WeatherForecast& weather, int slot) = 0;

  static bool IsNight();
  static std::array<WeatherIcon, FORECAST_DIV> IconsOf(const WeatherForecast& weather);

 private:
  void Refresh() override;
};

}  // namespace corvantis
