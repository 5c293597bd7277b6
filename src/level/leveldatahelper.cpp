#include "level/leveldatahelper.h"

#include <stdexcept>

#include "level/leveldata.h"
#include "level/playthrough.h"
#include "level/progressdata.h"

namespace corvantis::LevelDataHelper {

LevelData* GetLevelData() { return Playthrough::current ? Playthrough::current->levelData.get() : nullptr; }

LevelData& Level() {
  if (LevelData* level = GetLevelData()) return *level;
  throw std::logic_error("No game is running");
}

ProgressData& GetProgressData() {
  static ProgressData none;
  const LevelData* level = GetLevelData();
  return level ? *level->progressData : none;
}

}  // namespace corvantis::LevelDataHelper
