// The whole program, started up, with a new free game in its first management.
#pragma once
#include <string>
#include <vector>

#include "catalogue/gamecontent.h"
#include "engine/base/log.h"
#include "flow/appinit.h"
#include "flow/gameflow.h"
#include "flow/sceneloader.h"
#include "game/gamemanager.h"
#include "support/playedgame.h"

class StartedGame : public PlayedGame {
 public:
  // Without a city it stands in the main menu.
  explicit StartedGame(std::string_view city = {}, corvantis::Screens screens = corvantis::Screens::ALL,
                       uint64_t seed = 1, engine::Vector2Int size = {1600, 900})
      : PlayedGame(seed, size) {
    corvantis::AppInit::OnBeforeSceneLoadRuntimeMethod();
    corvantis::DefineScenes(screens);
    if (city.empty())
      corvantis::ReturnToMenu();
    else
      corvantis::StartInBuiltinCity(city);
    if (city.empty())
      Frames(2);
    else
      EnterGame();
  }
  ~StartedGame() { corvantis::GameContent::instance() = {}; }

  // Waits for the game that is loading, and presses Start. Throws where it ends in the menu.
  void EnterGame() {
    corvantis::SceneLoader& loader = *corvantis::SceneLoader::instance;
    RunUntil([&] { return loader.CanActivate() || !loader.IsLoading(); });
    loader.HideLoader();
    RunUntil([&] { return !Shows("loadingScreen"); });
    const auto game = corvantis::GameManager::instance;
    if (!game || game->gameMode == corvantis::GameMode::UNSET) throw std::runtime_error("the game didn't load");
  }

  std::vector<std::string> errors;  // in the log

 private:
  const engine::LogListener listener_ = engine::ListenToLog([this](const engine::LogMessage& message) {
    if (message.level >= engine::LogLevel::ERROR) errors.push_back(message.text);
  });
};
