#include "model/saves/scenariosprogress.h"

#include "engine/base/type.h"

namespace corvantis {

void ScenarioMedal::Describe(engine::Members<ScenarioMedal>& m) {
  m("id", &ScenarioMedal::id)("difficulty", &ScenarioMedal::difficulty);
}

void ScenariosProgress::Describe(engine::Members<ScenariosProgress>& m) { m("medals", &ScenariosProgress::medals); }

}  // namespace corvantis
