#pragma once
#include <map>
#include <string>

namespace corvantis {

class LevelData;

namespace LevelDataHelper {

// False where the level has no such module; true even where the module refuses.
bool ActivateStoryModule(const std::string& id);
// For one without an objective, which nothing else ends. False where it doesn't run.
bool EndStoryModule(const std::string& id);
// By module: whether the player has switched it off.
void StoryModuleCustomize(LevelData& level, const std::map<std::string, bool>& deactivated);

}  // namespace LevelDataHelper
}  // namespace corvantis
