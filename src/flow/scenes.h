// What the two scenes are made of.
#pragma once
#include "engine/base/routine.h"
#include "flow/gameflow.h"

namespace corvantis {

class CityTileMap;

// Throws std::runtime_error, which names the file, where a layout of the game can't be read.
void RequireLayouts();

void BuildMenuScene(Screens screens);
// What a game needs before its level is installed.
void BuildGameScene(Screens screens);
// The rest, once its map is loaded.
engine::Routine SetUpCity(CityTileMap& map, Screens screens);

}  // namespace corvantis
