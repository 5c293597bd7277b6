#include "devtools/views/debugstorymodules.h"

#include "config/config.h"
#include "config/storyconfig.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "scenarios/events/scenarioevent.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

std::string StoryListing(const LevelData& level) {
  std::string active, all;
  for (const auto& module : level.storyModulesList) {
    if (module->IsInProgress()) active += engine::Format("* {0}, \n", module->id);
    all += engine::Format("* {0} [{1}], \n", module->id, engine::NameOf(module->completionState));
    for (const std::string& event : module->GetEventRunningNames()) all += engine::Format("  * event: {0}, \n", event);
  }
  return (active.empty() ? "" : "Active Story Modules: \n" + active) + "All Story Modules: \n" + all;
}

}  // namespace

void DebugStoryModules::Describe(engine::Members<DebugStoryModules>& m) {
  m.Base<Component>()("storyListing", &DebugStoryModules::storyListing_)("text", &DebugStoryModules::text_);
}
REGISTER_TYPE(DebugStoryModules);

void DebugStoryModules::Update() {
  const LevelData* level = LevelDataHelper::GetLevelData();
  const bool shows = level && Config::instance().devConfig.storyModulesConfig->printActiveStoryModules;
  storyListing_->SetActive(shows);
  if (shows) text_->SetText(StoryListing(*level));
}

}  // namespace corvantis
