#pragma once
#include <deque>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

// What a story forces upon a forecast. An empty series stays as it was generated.
struct ScriptedWeather {
  static constexpr const char* typeName = "ScriptedWeather";
  static void Describe(engine::Members<ScriptedWeather>& members);

  std::vector<float> precipitation, temperature, windSpeed, windDirection, clouds;
  std::deque<bool> storm;
};

}  // namespace corvantis
