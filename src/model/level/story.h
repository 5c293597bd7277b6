#pragma once
#include <string>

namespace corvantis {

class LevelData;

namespace LevelDataHelper {

// False where the level has no such module; true even where the module refuses.
bool ActivateStoryModule(const std::string& id);
// Takes from the menus which modules the player has switched off.
void StoryModuleCustomize(LevelData& level);

}  // namespace LevelDataHelper
}  // namespace corvantis
