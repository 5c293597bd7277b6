// The way between the menu and a game. Scenes change at the end of the frame.
#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace corvantis {

class LevelData;

inline constexpr const char* MENU_SCENE = "MainMenuSceneAndroid";
inline constexpr const char* GAME_SCENE = "GameplayTestAndroid";

// Once, after the start-up.
void DefineScenes();

// Loads the game scene, installs the level and builds its city.
void StartGame(std::shared_ptr<LevelData> level);
// The same with a new level on all districts of a city that the game ships with.
void StartInBuiltinCity(std::string_view id);
// Starts the game, or tells the player that it can't. Who wanted to continue is offered the backup.
void LoadSave(const std::filesystem::path& path, bool fromContinues);
// The menu shows the message, if there is one.
void ReturnToMenu(std::string message = {});

}  // namespace corvantis
