#pragma once
#include <string>
#include <vector>

#include "engine/base/members.h"
#include "model/dificulty.h"

namespace corvantis {

struct ScenarioMedal {
  static constexpr const char* typeName = "ScenarioMedal";
  static void Describe(engine::Members<ScenarioMedal>& members);

  std::string id;
  Dificulty difficulty = Dificulty::EASY;  // the highest at which it was won
};

struct ScenariosProgress {
  static constexpr const char* typeName = "ScenariosProgress";
  static void Describe(engine::Members<ScenariosProgress>& members);

  std::vector<ScenarioMedal> medals;
};

}  // namespace corvantis
