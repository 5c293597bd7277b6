/*
 * Holds a row of rules for each of four difficulties and looks one up by its enum value, with a
 * fixed set of rules to fall back on.
 */
#include "config/dificultysconfig.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/type.h"

namespace corvantis {

// The values go by position, so they have to keep the order of the members. Only EXPERT sets the
// three flags.
DificultysConfig::DificultysConfig()
    : listDificultyConfig{
          {Dificulty::EASY, 0.5f, 0.5f, false, false, false},
          {Dificulty::NORMAL, 1, 1, false, false, false},
          {Dificulty::HARD, 2, 1.4f, false, false, false},
          {Dificulty::EXPERT, 4, 1.6f, true, true, true},
      } {}

// Returns a copy, so the caller doesn't depend on the list. The first matching row counts.
DificultyConfig DificultysConfig::GetDificulty(Dificulty dificulty) const {
  const auto found = std::find_if(listDificultyConfig.begin(), listDificultyConfig.end(),
                                  [=](const DificultyConfig& rules) { return rules.dificulty == dificulty; });
  if (found != listDificultyConfig.end()) return *found;
  engine::LogWarning("something wrong geting DificultyConfig");
  // Marked EASY whatever was asked for, yet not equal to that row: 1 and 0.8 here against 0.5 and
  // 0.5.
  return {Dificulty::EASY, 1, 0.8f, false, false, true};
}

void DificultyConfig::Describe(engine::Members<DificultyConfig>& m) {
  using C = DificultyConfig;
  m("dificulty", &C::dificulty)("multiplayerRemovingReputationPoint", &C::multiplayerRemovingReputationPoint);
  m("divineTimeToNextIncident", &C::divineTimeToNextIncident)("noActivePause", &C::noActivePause);
  m("onlnyAutoSave", &C::onlnyAutoSave)("limitsIncidentsLikeUnitsCount", &C::limitsIncidentsLikeUnitsCount);
}

void DificultysConfig::Describe(engine::Members<DificultysConfig>& m) {
  using C = DificultysConfig;
  m.NotSaved("listDificultyConfig", &C::listDificultyConfig);
}

}  // namespace corvantis
