#include "flow/start/startwithsavedgame.h"

#include <algorithm>

#include "config/config.h"
#include "config/storyconfig.h"
#include "engine/base/guarded.h"
#include "flow/start/startscenario.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

using Modules = std::vector<std::shared_ptr<StoryModule>>;

StoryModule* ModuleOf(const Modules& modules, const std::string& id) {
  const auto module = std::ranges::find(modules, id, &StoryModule::id);
  return module == modules.end() ? nullptr : module->get();
}

// The loop of such a career ends with the first year, but raises the level of stories into the second.
void BeginSecondYear(LevelData& level, StoryModule& loop) {
  constexpr int FIRST_DUTY = 40, LEVEL_OF_FIRST_YEAR = 7;
  StoryModule* year = ModuleOf(level.storyModulesList, "sm_late_second_year");
  if (!year) return;
  year->completionState = CompletionState::IN_PROGRESS;
  year->startedOnDutyNumber = std::max(0, level.dutyNumber + 1 - FIRST_DUTY);
  int reached = level.currentSMLevel = std::min(level.currentSMLevel, LEVEL_OF_FIRST_YEAR);
  for (DutyScriptSpecification& script : loop.execSpecification)
    if (script.expr == "UpSMLevel()")
      std::erase_if(script.dutyDays.days, [&](int day) {
        return loop.startedOnDutyNumber + day > level.dutyNumber && ++reached > LEVEL_OF_FIRST_YEAR;
      });
}

}  // namespace

// A career is saved with its stories. Those written since join it; its own stay as they are.
void StartWithSavedGame::JoinNewStories(LevelData& level) {
  const StoryModuleConfig& career = Config::instance().devConfig.storyModulesConfig->freegame;
  Modules& own = level.storyModulesList;
  StoryModule* loop = ModuleOf(own, career.StartModuleName);
  if (level.isScenario || level.campaignData.isCampaignPlay || !loop) return;
  const bool knowsSecondYear = ModuleOf(own, "sm_contract");
  for (auto& module : ReadStory(career.StoryModulesPath))
    if (!ModuleOf(own, module->id)) own.push_back(std::move(module));
  if (!knowsSecondYear) BeginSecondYear(level, *loop);
}

void StartWithSavedGame::InitializeManagement() {
  if (savedGame_->isScenario) StartScenario::SetCareerPoints(*savedGame_->districtsData);
  engine::Guarded([&] { JoinNewStories(*savedGame_); });
  GameManager::instance->SetLevelData(std::move(savedGame_));
}

}  // namespace corvantis
