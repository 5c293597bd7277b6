#pragma once
#include <array>

#include "engine/base/type.h"

namespace corvantis {

using MonthlyValues = std::array<float, 12>;  // January first

struct ClimateTemperature {
  static constexpr const char* typeName = "ClimateTemperature";
  static void Describe(engine::Members<ClimateTemperature>& members);

  MonthlyValues absMax{}, avgMax{}, avg{}, avgMin{}, absMin{}, dailyAmp{};  // °C
  MonthlyValues frostDays{};
};

struct ClimatePrecipitation {
  static constexpr const char* typeName = "ClimatePrecipitation";
  static void Describe(engine::Members<ClimatePrecipitation>& members);

  MonthlyValues maxP{}, normP{}, minP{};  // mm a day, over the whole month
  MonthlyValues wetDays{};
};

// What the weather of a city is made from.
struct CityClimate {
  static constexpr const char* typeName = "CityClimate";
  static void Describe(engine::Members<CityClimate>& members);

  ClimateTemperature temperature;
  ClimatePrecipitation precipitation;
  MonthlyValues windSpeed{};  // m/s
  MonthlyValues clouds{};     // per cent of the sky
};

}  // namespace corvantis
