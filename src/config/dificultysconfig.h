#pragma once
#include <vector>

#include "config/enums/dificulty.h"
#include "engine/base/members.h"

namespace corvantis {

struct DificultyConfig {
  static constexpr const char* typeName = "DificultyConfig";
  static void Describe(engine::Members<DificultyConfig>& members);

  Dificulty dificulty{};
  float multiplayerRemovingReputationPoint = 0;  // factor on lost reputation
  float divineTimeToNextIncident = 0;            // divisor
  bool noActivePause = false;                    // a duty can't be paused
  bool onlnyAutoSave = false;
  bool limitsIncidentsLikeUnitsCount = false;  // never more scenes than units
};

struct DificultysConfig {
  static constexpr const char* typeName = "DificultysConfig";
  static void Describe(engine::Members<DificultysConfig>& members);
  DificultysConfig();

  std::vector<DificultyConfig> listDificultyConfig;  // the same whatever a file says

  DificultyConfig GetDificulty(Dificulty dificulty) const;
};

}  // namespace corvantis
