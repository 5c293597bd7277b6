#include "ui/menus/scenarios/playmenupanelscenarios.h"

#include "core/text/lxmanager.h"
#include "engine/jobs/onworker.h"
#include "level/saves/gamesaves.h"
#include "scenarios/scenariodata.h"
#include "story/scenariosprogress.h"
#include "ui/menus/scenarios/scenariotag.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

ScenariosProgress StoredMedals() {
  const auto stored = GameSaves::LoadScenarioProgress();
  return stored ? *stored : ScenariosProgress();
}

auto ReadingScenarios() {
  return [directory = ScenarioData::Directory()](std::stop_token) { return ScenarioData::GetScenarios(directory); };
}

}  // namespace

void PlayMenuPanelScenarios::Describe(engine::Members<PlayMenuPanelScenarios>& m) {
  m.Base<PlayMenuPanel>()("scenarioTag", &PlayMenuPanelScenarios::scenarioTag_);
}
REGISTER_TYPE(PlayMenuPanelScenarios);

std::string PlayMenuPanelScenarios::MedalsText() {
  const size_t medals = StoredMedals().medals.size();
  return LXManager::GetFormat(medals == 0   ? "text.menu.noMedals"
                              : medals == 1 ? "text.menu.oneMedal"
                                            : "text.menu.medals",
                              medals);
}

engine::Routine PlayMenuPanelScenarios::LoadFiles() {
  const auto scenarios = co_await engine::OnWorker(ReadingScenarios(), engine::JobKind::WAITING);
  const ScenariosProgress progress = StoredMedals();
  Repeat(*scenarioTag_, scenarios, [&](engine::SceneObject& row, const ScenarioData& scenario) {
    row.Get<ScenarioTag>()->Init(scenario, progress);
  });
}

}  // namespace corvantis
