// A row of the table of commands:
//   {"AddReputation amount", CHEAT, GAME, "Changes the public opinion.", [](int amount) { … }}
// The name of a parameter decides what the console offers for it, and what it accepts (parameters.cpp).
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"
#include "engine/base/routine.h"
#include "engine/console/console.h"
#include "engine/text/format.h"

namespace corvantis {

class GameManager;
class Unit;

enum class Offered { PUBLIC, CHEAT, DEV };  // always; after "EnableCheats"; where devConfig.devCommands is set
enum class Needs { NOTHING, GAME, MANAGEMENT, DUTY };  // without it the command refuses

struct GameCommand {
  template <class Action>
  GameCommand(std::string_view usage, Offered offered, Needs needs, const char* description, Action action)
      : offered(offered), needs(needs), command({}, description, +action) {
    Name(usage);
  }

  Offered offered;
  Needs needs;
  engine::Console::Command command;

 private:
  void Name(std::string_view usage);
};

using GameCommands = std::vector<GameCommand>;

GameCommands CallCommands();
GameCommands CareerCommands();
GameCommands CityCommands();
GameCommands DutyCommands();
GameCommands EngineCommands();
GameCommands HarnessCommands();
GameCommands ImportCommands();
GameCommands IncidentCommands();
GameCommands ObjectCommands();
GameCommands PlaceCommands();
GameCommands RoadCommands();
GameCommands SaveCommands();
GameCommands ScreenCommands();
GameCommands SettingCommands();
GameCommands SquadCommands();
GameCommands StartCommands();
GameCommands StoryCommands();
GameCommands TextCommands();
GameCommands WeatherCommands();

// For the actions of rows that need a game.
GameManager& CommandedGame();
// The selected ones; refuses the command where there are none.
const std::vector<engine::Ref<Unit>>& CommandedUnits();

// For work that goes on through several scenes.
void RunAcrossScenes(engine::Routine routine);

// Refuses the command, with this reason, unless it is there or true. Gives it back.
template <class T>
T Require(T given, std::string_view otherwise) {
  if (!given) throw std::runtime_error(std::string(otherwise));
  return given;
}

// Counts that cost time or memory, and numbers that the rules would overflow on.
void RequireBetween(double value, double least, double most);

}  // namespace corvantis
