#include "model/level/leveldatahelper.h"

#include <stdexcept>

#include "model/level/leveldata.h"
#include "model/level/playthrough.h"
#include "model/saves/progressdata.h"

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
