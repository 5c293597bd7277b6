#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "config/enums/dificulty.h"
#include "engine/base/members.h"

namespace corvantis {

struct ScenarioMedal {
  static constexpr const char* typeName = "ScenarioMedal";
  static void Describe(engine::Members<ScenarioMedal>& members);

  std::string id;  // of the scenario
  Dificulty difficulty = Dificulty::EASY;
};

// The highest difficulty at which each scenario was won.
struct ScenariosProgress {
  static constexpr const char* typeName = "ScenariosProgress";
  static void Describe(engine::Members<ScenariosProgress>& members);

  // Null where it was never won.
  const ScenarioMedal* FindMedal(std::string_view scenarioId) const;
  // A better medal stays.
  void Award(const std::string& scenarioId, Dificulty difficulty);

  std::vector<ScenarioMedal> medals;
};

}  // namespace corvantis
