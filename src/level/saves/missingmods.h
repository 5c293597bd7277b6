#pragma once
#include <string>
#include <vector>

namespace corvantis {

class LevelData;

// The ids of vehicles that the level has and no catalogue knows, since their mod is gone. The game drops them.
std::vector<std::string> VehiclesOfMissingMods(const LevelData& level);

}  // namespace corvantis
