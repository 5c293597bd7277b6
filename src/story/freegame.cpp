/*
 * Chooses which stories of free play begin with the coming duty. It first refreshes the list of
 * candidates, then starts every main story and side mission that is due and able, and last draws
 * for one side story that fits the hour and weather. The order matters: stories just started
 * already shape the forecast that the side story is measured against. When nothing runs at the
 * end, finished stories are opened again for a later call.
 */
#include "story/freegame.h"

#include <algorithm>
#include <functional>

#include "city/cityarea.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/collections/lists.h"
#include "core/collections/random.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "level/calendar.h"
#include "level/dutyconditions.h"
#include "level/leveldata.h"
#include "level/playthrough.h"
#include "level/story.h"
#include "level/weather.h"
#include "story/storydirector.h"
#include "story/storymodule.h"

namespace corvantis::Freegame {
namespace {

using Module = std::shared_ptr<StoryModule>;

constexpr int LONG_ENOUGH = 20;  // duties between two tellings

// Tests for the specification first; code that follows a successful check may use it without
// testing again.
bool IsChosenByFreePlay(const Module& module) {
  return module->freegameSpecification && module->freegameSpecification->tier != FreegameTier::CONTROL;
}

// ActiveIf is evaluated last, once the plain checks have passed. A finished story stays out until
// its state is set back to UNKNOWN.
bool MayBecomeCandidate(const Module& module, const LevelData& level) {
  return IsChosenByFreePlay(module) && module->completionState == CompletionState::UNKNOWN &&
         (level.answerCalls || module->freegameSpecification->dontAnswerCalls != DontAnswerCalls::DONT_GENERATE) &&
         !std::ranges::count(level.notReloadableStoryModules, module) && module->ExecuteActiveIf();
}

// A story that runs stays listed until it ends, since it counts against the two that may run.
bool IsSpent(const Module& module, const LevelData& level) {
  if (!IsChosenByFreePlay(module)) return true;
  const FreegameSpecification& rules = *module->freegameSpecification;
  const bool hasEnded = module->completionState != CompletionState::UNKNOWN;
  // Only the ceiling counts here: a story whose floor is still too high stays listed and waits for
  // the level to rise.
  const bool canStart = !hasEnded && !rules.userHasDeactivated && rules.SMLevelCeiling >= level.currentSMLevel;
  if (canStart || module->IsInProgress()) return false;
  engine::Log(engine::Format("Story module {0} deleted from currentStoryModules, because {1}", module->id,
                             hasEnded ? "is was already completed or failed" : "it can't be started"));
  return true;
}

void UpdateCandidates(LevelData& level) {
  for (const Module& module : level.storyModulesList) {
    if (!module->freegameSpecification)
      engine::Log(
          engine::Format("Story module {0}, don't have Freegame Specification, it will not be loaded", module->id));
    if (MayBecomeCandidate(module, level)) AddDistinct(level.currentStoryModulesList, module);
  }
  // Runs after the adding, so a story that the player has deactivated is taken out in the same
  // pass. It also drops those without a specification, which the code below relies on.
  std::erase_if(level.currentStoryModulesList, [&](const Module& module) { return IsSpent(module, level); });
  // Worked out anew each time, so the mark goes once the lonely story has ended.
  level.lonelyStoryModuleActive = std::ranges::any_of(level.currentStoryModulesList, [](const Module& module) {
    return module->IsInProgress() && module->freegameSpecification->lonelySM;
  });
}

// Both bounds are included: a floor of 3 and a ceiling of 5 make a story due at levels 3, 4 and 5.
std::vector<Module> DueModules(const LevelData& level, FreegameTier tier) {
  std::vector<Module> due;
  std::ranges::copy_if(level.currentStoryModulesList, std::back_inserter(due), [&](const Module& module) {
    const FreegameSpecification& rules = *module->freegameSpecification;
    return !module->IsInProgress() && rules.tier == tier && rules.SMLevelFloor <= level.currentSMLevel &&
           level.currentSMLevel <= rules.SMLevelCeiling;
  });
  return due;
}

bool TryToActivate(const Module& module, LevelData& level, std::string_view kind) {
  // Activate is tried only if the prerequisites hold. The log gives the same reason whichever of
  // the two fails.
  const bool isStarted = module->CheckPrerequisites() && module->Activate();
  engine::Log(engine::Format(isStarted ? "{0} story module {1} activated on duty number {2}"
                                       : "{0} story module {1} not activated on duty number {2}, because prerequisites",
                             kind, module->id, level.dutyNumber));
  // MayBecomeCandidate looks here, so the story stays out even after completion states are
  // restarted.
  if (isStarted && module->freegameSpecification->dontReloadSM) level.notReloadableStoryModules.push_back(module);
  return isStarted;
}

// The first side story has one chance and the second another; a third gets 0. A running lonely
// story of any chosen tier rules out the second.
float ChanceOfSideStory(const LevelData& level) {
  const StoryModuleConfig& config = Config::instance().devConfig.storyModulesConfig->freegame;
  const auto running = std::ranges::count_if(level.currentStoryModulesList, [](const Module& module) {
    return module->IsInProgress() && module->freegameSpecification->tier == FreegameTier::SECONDARY;
  });
  return running == 0 ? config.ChanceFor1SM : running == 1 && !level.lonelyStoryModuleActive ? config.ChanceFor2SM : 0;
}

// If several entries match, the last one wins; if none does, the result is a default one. A story
// started on duty 10 with an entry for day 2 matches on duty 12.
ScriptedWeather WeatherOfRunningStories(const LevelData& level) {
  ScriptedWeather made;
  for (const Module& module : level.storyModulesList)
    for (const DutyWeatherSpecification& weather : module->weatherSpecification)
      if (module->IsInProgress() && weather.dutyDays &&
          weather.dutyDays->Contains(level.dutyNumber - module->startedOnDutyNumber))
        made = weather.scriptedWeather;
  return made;
}

// Its forecast is kept: the player gets the weather that his story was chosen for.
DutyConditions ConditionsOfComingDuty(LevelData& level, bool isNight) {
  const auto& city = Playthrough::current->cityArea;
  // Weather already forecast is used again rather than drawn anew. Without a city there is none,
  // and the conditions stay at their defaults.
  if (!level.weatherData && city)
    level.weatherData = city->GetNewWeather(WeatherOfRunningStories(level), LevelDataHelper::DutyMonth(), !isNight);
  DutyConditions conditions;
  if (level.weatherData) conditions.NewWeather(*level.weatherData, isNight);
  return conditions;
}

// One that doesn't make its own weather begins at the hour that comes. No running story may need another.
bool GetsItsHours(const StoryModule& story, const LevelData& level, bool isNight) {
  for (const TimeOfDaySpecification& wish : story.timeOfDaySpecification) {
    if (story.weatherSpecification.empty() && wish.dutyDays.Contains(0) && wish.isNight != isNight) return false;
    // Looks ahead over the listed days: on duty 12, a wish for day 2 asks about duty 14.
    for (const int day : wish.dutyDays.days)
      if (LevelDataHelper::NightWanted(level.dutyNumber + day, wish.isNight) != wish.isNight) return false;
  }
  return true;
}

// One that makes its own weather has what fits it.
bool GetsItsWeather(const StoryModule& story, const DutyConditions& duty) {
  const IncidentTagType weather = story.freegameSpecification->weatherTag;
  // The tag is required even of a story that makes its own weather.
  if (weather != IncidentTagType::None && !duty.GetModifiers(0).contains(weather)) return false;
  return !story.weatherSpecification.empty() ||
         std::ranges::all_of(story.incidentSpecification, [&](const auto& entry) {
           // Incidents of later days aren't asked about, as this forecast is for the first duty
           // only.
           return !entry.dutyDays.Contains(0) || Playthrough::current->Director().Suits(entry, duty);
         });
}

// Whoever has just been heard of waits, unless no other story can start.
void PostponeRecentStories(std::vector<Module>& pool, const LevelData& level) {
  const auto rest = [&](const Module& module) {
    return std::min(level.dutyNumber - module->startedOnDutyNumber, LONG_ENOUGH);
  };
  std::ranges::stable_sort(pool, std::greater(), rest);
}

void TryToActivateRandomStoryModule(LevelData& level) {
  std::vector<Module> pool = DueModules(level, FreegameTier::SECONDARY);
  // Once its weather is known, so is its hour.
  const bool isNight =
      LevelDataHelper::NightWanted(level.dutyNumber, level.weatherData ? level.isNight : !level.isNight);
  // Comes before the check for an empty pool, so the forecast is stored even if no story can
  // start.
  const DutyConditions duty = ConditionsOfComingDuty(level, isNight);
  std::erase_if(pool, [&](const Module& module) {
    return !GetsItsHours(*module, level, isNight) || !GetsItsWeather(*module, duty);
  });
  if (pool.empty())
    return engine::Log(engine::Format("No available Story Modules, to activate on duty number {0}", level.dutyNumber));
  // A chance of 0 ends it here, as when two side stories run.
  if (RandomFraction() >= ChanceOfSideStory(level)) return;
  // Has to come before the sort, which would otherwise be undone.
  Shuffle(pool);
  PostponeRecentStories(pool, level);
  // Goes down the pool until one starts; those that fail are passed over, so at most one begins.
  const auto started =
      std::ranges::find_if(pool, [&](const Module& module) { return TryToActivate(module, level, "Random"); });
  // Keeps the mark right until UpdateCandidates next works it out.
  if (started != pool.end()) level.lonelyStoryModuleActive |= (*started)->freegameSpecification->lonelySM;
}

}  // namespace

void FreegameActivateStoryModules(LevelData& level) {
  if (level.storyModulesList.empty()) return engine::LogError("No story modules");
  UpdateCandidates(level);
  // There is no draw and no limit: every one due is tried.
  for (const Module& module : DueModules(level, FreegameTier::PRIMARY)) TryToActivate(module, level, "Primary");
  for (const Module& module : DueModules(level, FreegameTier::SIDE_MISSION))
    TryToActivate(module, level, "Side mission");
  TryToActivateRandomStoryModule(level);
  // A running story of any tier puts off the restart.
  if (std::ranges::any_of(level.currentStoryModulesList, &StoryModule::IsInProgress)) return;
  // Makes finished stories eligible again from the next call on, except those marked as not
  // reloadable.
  for (const Module& module : level.storyModulesList)
    if (IsChosenByFreePlay(module) && !module->IsInProgress()) module->completionState = CompletionState::UNKNOWN;
  engine::Log("Restarted storyModules completion state");
}

}  // namespace corvantis::Freegame
