#include "story/freegame.h"

#include <algorithm>

#include "calendar/dutyconditions.h"
#include "city/cityarea.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/collections/lists.h"
#include "core/collections/random.h"
#include "model/level/calendar.h"
#include "model/level/leveldata.h"
#include "model/level/playthrough.h"
#include "model/level/weather.h"
#include "story/storymodule.h"

namespace corvantis::Freegame {
namespace {

using Module = std::shared_ptr<StoryModule>;

bool IsChosenByFreePlay(const Module& module) {
  return module->freegameSpecification && module->freegameSpecification->tier != FreegameTier::CONTROL;
}

bool MayBecomeCandidate(const Module& module, const LevelData& level) {
  return IsChosenByFreePlay(module) && module->completionState == CompletionState::UNKNOWN &&
         (level.answerCalls || module->freegameSpecification->dontAnswerCalls != DontAnswerCalls::DONT_GENERATE) &&
         !std::ranges::count(level.notReloadableStoryModules, module) && module->ExecuteActiveIf();
}

// A story that runs stays listed until it ends, since it counts against the two that may run.
bool IsSpent(const Module& module, const LevelData& level) {
  if (!IsChosenByFreePlay(module)) return true;
  const FreegameSpecification& rules = *module->freegameSpecification;
  return !module->IsInProgress() && (module->completionState != CompletionState::UNKNOWN || rules.userHasDeactivated ||
                                     rules.SMLevelCeiling < level.currentSMLevel);
}

void UpdateCandidates(LevelData& level) {
  for (const Module& module : level.storyModulesList)
    if (MayBecomeCandidate(module, level)) AddDistinct(level.currentStoryModulesList, module);
  std::erase_if(level.currentStoryModulesList, [&](const Module& module) { return IsSpent(module, level); });
  level.lonelyStoryModuleActive = std::ranges::any_of(level.currentStoryModulesList, [](const Module& module) {
    return module->IsInProgress() && module->freegameSpecification->lonelySM;
  });
}

std::vector<Module> DueModules(const LevelData& level, FreegameTier tier) {
  std::vector<Module> due;
  std::ranges::copy_if(level.currentStoryModulesList, std::back_inserter(due), [&](const Module& module) {
    const FreegameSpecification& rules = *module->freegameSpecification;
    return !module->IsInProgress() && rules.tier == tier && rules.SMLevelFloor <= level.currentSMLevel;
  });
  return due;
}

bool TryToActivate(const Module& module, LevelData& level) {
  if (!module->CheckPrerequisites() || !module->Activate()) return false;
  if (module->freegameSpecification->dontReloadSM) level.notReloadableStoryModules.push_back(module);
  return true;
}

float ChanceOfSideStory(const LevelData& level) {
  const StoryModuleConfig& config = Config::instance().devConfig.storyModulesConfig->freegame;
  const auto running = std::ranges::count_if(level.currentStoryModulesList, [](const Module& module) {
    return module->IsInProgress() && module->freegameSpecification->tier == FreegameTier::SECONDARY;
  });
  return running == 0 ? config.ChanceFor1SM : running == 1 && !level.lonelyStoryModuleActive ? config.ChanceFor2SM : 0;
}

// Day and night take turns, unless a story needs it otherwise.
int CountBrokenTurns(const StoryModule& module, const LevelData& level) {
  int broken = 0;
  for (const TimeOfDaySpecification& wish : module.timeOfDaySpecification)
    for (const int day : wish.dutyDays.days) broken += wish.isNight != (level.isNight != (day % 2 == 0));
  return broken;
}

// As the season has it: the last duty's weather may have been a story's own, with 22 degrees in December.
DutyConditions::Modifiers ConditionsOfComingDuty(const LevelData& level) {
  const bool willBeNight = !level.isNight;
  const auto& city = Playthrough::current->cityArea;
  const auto forecast = city ? city->GetNewWeather(LevelDataHelper::DutyMonth(), !willBeNight) : nullptr;
  if (!forecast) return LevelDataHelper::GetCurrentWeatherConditions(0);
  DutyConditions conditions;
  conditions.NewWeather(*forecast, willBeNight);
  return conditions.GetModifiers(0);
}

void TryToActivateRandomStoryModule(LevelData& level) {
  std::vector<Module> pool = DueModules(level, FreegameTier::SECONDARY);
  const auto conditions = ConditionsOfComingDuty(level);
  std::erase_if(pool, [&](const Module& module) {
    const IncidentTagType weather = module->freegameSpecification->weatherTag;
    return weather != IncidentTagType::None && !conditions.contains(weather);
  });
  if (pool.empty() || RandomFraction() >= ChanceOfSideStory(level)) return;
  Shuffle(pool);
  std::ranges::stable_sort(pool, {}, [&](const Module& module) { return CountBrokenTurns(*module, level); });
  const auto started = std::ranges::find_if(pool, [&](const Module& module) { return TryToActivate(module, level); });
  if (started != pool.end()) level.lonelyStoryModuleActive |= (*started)->freegameSpecification->lonelySM;
}

}  // namespace

void FreegameActivateStoryModules(LevelData& level) {
  UpdateCandidates(level);
  for (const FreegameTier tier : {FreegameTier::PRIMARY, FreegameTier::SIDE_MISSION})
    for (const Module& module : DueModules(level, tier)) TryToActivate(module, level);
  TryToActivateRandomStoryModule(level);
  if (std::ranges::any_of(level.currentStoryModulesList, &StoryModule::IsInProgress)) return;
  for (const Module& module : level.storyModulesList)
    if (IsChosenByFreePlay(module) && !module->IsInProgress()) module->completionState = CompletionState::UNKNOWN;
}

}  // namespace corvantis::Freegame
