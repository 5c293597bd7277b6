// The way between the menu and a game. Scenes change at the end of the frame.
#pragma once
#include <memory>
#include <string>

namespace corvantis {

class LevelData;

inline constexpr const char* MENU_SCENE = "MainMenuSceneAndroid";
inline constexpr const char* GAME_SCENE = "GameplayTestAndroid";

void DefineScenes();

// Loads the game scene, installs the level and builds its city.
void StartGame(std::shared_ptr<LevelData> level);
// The menu shows the message, if there is one.
void ReturnToMenu(std::string message = {});

}  // namespace corvantis
