// LevelDataHelper reads and changes the level of the running game and tells of each change (levelevents.h). It has a
// header for each subject. Unless they say otherwise its functions need a running game.
#pragma once
#include <memory>

namespace corvantis {

class DistrictsData;
class LevelData;
struct MenuChoices;
class ProgressData;

namespace LevelDataHelper {

// Null while no game runs.
LevelData* GetLevelData();
// Throws std::logic_error while no game runs.
LevelData& Level();
// One with nothing unlocked while no game runs.
ProgressData& GetProgressData();

// The level of a new game. Who starts it adds campaign and story.
std::shared_ptr<LevelData> Init(std::shared_ptr<DistrictsData> districtsData,
                                std::shared_ptr<DistrictsData> neighboursData, const MenuChoices& choices);
// Prepares a level that was read from a save: a short one gets the outlines of its neighbours back, if need be later,
// from the web. False, and the reason in the log, where it can't be played.
bool Init(const std::shared_ptr<LevelData>& saveGameData);
// Once the city stands: drops what the catalogue no longer knows and tells the views everything.
void Load();
// The player, the boss and the author of the articles.
void CreateMissingPeople(LevelData& level);

}  // namespace LevelDataHelper
}  // namespace corvantis
