/*
 * Activates, ends and switches off the level's story modules by id, and settles whether a duty
 * comes by day or by night. The modules hold the state and the wishes; the functions here only
 * find them in storyModulesList and ask or tell them.
 */
#include "level/story.h"

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "story/storymodule.h"

namespace corvantis::LevelDataHelper {
namespace {

// A module without a specification is logged and the search goes on, so another with the same id
// can still take the setting.
bool SetDeactivated(LevelData& level, const std::string& id, bool deactivated) {
  for (const auto& module : level.storyModulesList) {
    if (module->id != id) continue;
    if (module->freegameSpecification) {
      module->freegameSpecification->userHasDeactivated = deactivated;
      return true;
    }
    engine::LogError("sm.freegameSpecification is null why why?");
  }
  return false;
}

}  // namespace

bool ActivateStoryModule(const std::string& id) {
  const auto& modules = Level().storyModulesList;
  const auto module = std::ranges::find(modules, id, &StoryModule::id);
  if (module == modules.end()) {
    engine::LogError("No story module with id = " + id);
    return false;
  }
  engine::Log("Activated story module " + id);
  (*module)->Activate();
  return true;
}

bool EndStoryModule(const std::string& id) {
  // This is a copy of the list, so the iterator stays valid even if Success changes the level's
  // own list.
  const auto modules = Level().storyModulesList;
  const auto module = std::ranges::find(modules, id, &StoryModule::id);
  if (module == modules.end() || !(*module)->IsInProgress()) return false;
  (*module)->Success();
  return true;
}

void StoryModuleCustomize(LevelData& level, const std::map<std::string, bool>& deactivated) {
  for (const auto& [id, isOff] : deactivated)
    if (!SetDeactivated(level, id, isOff)) engine::Log("shoud not hapend searching story module item.key=" + id);
}

const StoryModule* StoryModuleWhichChangedTimeOfDay(int dutyNumber) {
  const auto& modules = Level().storyModulesList;
  // WantsNight gives an empty optional where the module doesn't care.
  const auto cares = [=](const auto& module) { return module->WantsNight(dutyNumber).has_value(); };
  const auto first = std::ranges::find_if(modules, cares);
  return first == modules.end() ? nullptr : first->get();
}

bool NightWanted(int dutyNumber, bool ifNoneCares) {
  // An empty optional doesn't equal false, so only a module that asks for day matches. One such
  // module outweighs any number that ask for night.
  const auto wantsDay = [=](const auto& module) { return module->WantsNight(dutyNumber) == false; };
  return StoryModuleWhichChangedTimeOfDay(dutyNumber) ? std::ranges::none_of(Level().storyModulesList, wantsDay)
                                                      : ifNoneCares;
}

}  // namespace corvantis::LevelDataHelper
