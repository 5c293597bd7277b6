// LevelDataHelper reads and changes the level of the running game and tells of each change (levelevents.h). It has a
// header for each subject, here and in model/economy. Unless they say otherwise its functions need a running game.
#pragma once

namespace corvantis {

class LevelData;
class ProgressData;

namespace LevelDataHelper {

// Null while no game runs.
LevelData* GetLevelData();
// Throws std::logic_error while no game runs.
LevelData& Level();
// One with nothing unlocked while no game runs.
ProgressData& GetProgressData();

}  // namespace LevelDataHelper
}  // namespace corvantis
