/*
 * Looks up what a scenario uses at a given difficulty: its name, its medal and the config member
 * that holds its story module.
 */
#include "story/scenariodifficulty.h"

#include "config/storyconfig.h"
#include "engine/base/enumtable.h"

namespace corvantis {

const ScenarioDifficulty& ScenarioDifficulty::Of(Dificulty difficulty) {
  using C = StoryModulesConfig;
  // Difficulty is the index, so the rows must keep the order of its enumerators.
  static constexpr engine::EnumTable<Dificulty::EXPERT, ScenarioDifficulty> ALL = {{
      {"easy", "bronze", &C::scenarioEasy},
      {"medium", "silver", &C::scenarioMid},
      {"hard", "gold", &C::scenarioHard},
      {"easy", "gold", &C::scenarioHard},  // the menu doesn't offer it
  }};
  return ALL[difficulty];
}

}  // namespace corvantis
