#pragma once
#include <map>
#include <string>

namespace corvantis {

class LevelData;
class StoryModule;

namespace LevelDataHelper {

// False where the level has no such module; true even where the module refuses.
bool ActivateStoryModule(const std::string& id);
// For one without an objective, which nothing else ends. False where it doesn't run.
bool EndStoryModule(const std::string& id);
// By module: whether the player has switched it off.
void StoryModuleCustomize(LevelData& level, const std::map<std::string, bool>& deactivated);

// The first running one that cares whether that duty comes by day or by night; null: none does.
const StoryModule* StoryModuleWhichChangedTimeOfDay(int dutyNumber);
// By day where two disagree.
bool NightWanted(int dutyNumber, bool ifNoneCares);

}  // namespace LevelDataHelper
}  // namespace corvantis
