/*
 * Keeps the best medal won in each scenario. FindMedal and Award both search by id, and only
 * Award's search keeps an id from appearing twice.
 */
#include "story/scenariosprogress.h"

#include <algorithm>

#include "engine/base/type.h"

namespace corvantis {

void ScenarioMedal::Describe(engine::Members<ScenarioMedal>& m) {
  m("id", &ScenarioMedal::id)("difficulty", &ScenarioMedal::difficulty);
}

void ScenariosProgress::Describe(engine::Members<ScenariosProgress>& m) { m("medals", &ScenariosProgress::medals); }

const ScenarioMedal* ScenariosProgress::FindMedal(std::string_view scenarioId) const {
  const auto medal = std::ranges::find(medals, scenarioId, &ScenarioMedal::id);
  // Points into the vector, so an Award that adds a medal may leave it dangling.
  return medal == medals.end() ? nullptr : &*medal;
}

void ScenariosProgress::Award(const std::string& scenarioId, Dificulty difficulty) {
  // A scenario won on HARD and later on EASY stays at HARD, as max follows the enumerators' order.
  const auto medal = std::ranges::find(medals, scenarioId, &ScenarioMedal::id);
  if (medal == medals.end())
    medals.push_back({scenarioId, difficulty});
  else
    medal->difficulty = std::max(medal->difficulty, difficulty);
}

}  // namespace corvantis
