// A free game in a small town with all commands of the console, and with neither random incidents nor calls.
#pragma once
#include <gmock/gmock.h>

#include <algorithm>

#include "config/config.h"
#include "config/incidentsconfig.h"
#include "devtools/gamecommands.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "support/logrecord.h"
#include "support/startedgame.h"

// Tries hands a refusal back as false, whereas Do turns it into an exception and lets two frames
// pass after a success.
class DeveloperGame : public StartedGame {
 public:
  // The base class starts the game first, because the settings and Level() need one. devCommands
  // is set before AddGameCommands, so that the commands are added with it in force.
  explicit DeveloperGame(corvantis::Screens screens = corvantis::Screens::ALL) : StartedGame("oswego", screens) {
    corvantis::Config::instance().devConfig.devCommands = true;
    corvantis::Config::instance().devConfig.incidents->generateIncidents = false;
    Level().answerCalls = false;
    corvantis::AddGameCommands();
  }

  static corvantis::GameManager& Game() { return *corvantis::GameManager::instance; }
  static corvantis::LevelData& Level() { return corvantis::LevelDataHelper::Level(); }

  bool Tries(const std::string& line) { return application.console.Run(line); }
  void Do(const std::string& line) {
    // Relies on a refused command having left an error, as back() needs one.
    if (!Tries(line)) throw std::runtime_error(errors.back());
    Frames(2);
  }
  // Finds the text anywhere within a single logged line.
  bool Logged(std::string_view text) const {
    return std::ranges::any_of(log.lines, [&](const std::string& line) { return line.find(text) != line.npos; });
  }
  void AwaitLog(std::string_view text) {
    RunUntil([&] { return Logged(text); });
  }

  LogRecord log;
};
