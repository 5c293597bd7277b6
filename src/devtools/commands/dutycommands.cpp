#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "devtools/autoplay/standin.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/harness/gameloops.h"
#include "game/gamemanager.h"
#include "level/duty.h"

namespace corvantis {
namespace {

constexpr float ENDLESS_DUTY = 1e6;  // game seconds: days of play
constexpr int MOST_SKIPPED_DUTIES = 100;

void FinishDuty() { CommandedGame().ForceFinishDuty(ForceFinishType::SOLVE_ALL); }

void EndGame() {
  bool& finishes = Config::instance().devConfig.game->finishGameAfterDuty;
  const bool before = std::exchange(finishes, true);
  FinishDuty();
  finishes = before;
}

void GoToDuty(int number) {
  Require(number > LevelDataHelper::DutyNumber(), "You can't go back in time");
  RequireBetween(number, 1, LevelDataHelper::DutyNumber() + MOST_SKIPPED_DUTIES);
  RunAcrossScenes(SwitchDuties(number));
}

// The clock goes on, since the rules measure spans on it.
void SetInfinityDuty() {
  GameManager& game = CommandedGame();
  TimeController::SetDutyTime(ENDLESS_DUTY);
  game.DutyEnding.Add(&game, [] { TimeController::SetDutyTime(Config::instance().devConfig.game->dutyTime); });
}

void SpeedTheGame() {
  TimeController::SetTimeSpeed5();
  Require(TimeController::CurrentTimeSpeed() == TimeSpeeds::FIVE, "the speed can't be changed now");
}

}  // namespace

GameCommands DutyCommands() {
  using enum Offered;
  using enum Needs;
  using enum ForceFinishType;
  return {
      {"FinishDuty", CHEAT, DUTY, "Solves all incidents and ends the duty.", FinishDuty},
      {"FinishDutyWithAddReputation", DEV, DUTY, "The same, with a good opinion.", FinishDutyWithAddReputation},
      {"SkipDuty", CHEAT, DUTY, "Ignores all incidents and ends the duty.",
       [] { CommandedGame().ForceFinishDuty(IGNORE_ALL); }},
      {"PlayDuty", DEV, DUTY, "The test player takes the calls and sends the squads until the duty ends.",
       [] { CommandedGame().StartRoutine(StandInForPlayer(CommandedGame())); }},
      {"GameOver", CHEAT, DUTY, "Loses the game.", [] { CommandedGame().ForceFinishDuty(SOLVE_ALL, true); }},
      {"EndGame", DEV, DUTY, "Wins the game.", EndGame},
      {"GoToDuty number", DEV, GAME, "Finishes duties until so many are done.", GoToDuty},
      {"SpeedTheGame", DEV, DUTY, "Faster than the buttons allow.", SpeedTheGame},
      {"SetInfinityDuty", DEV, DUTY, "This duty doesn't end by itself.", SetInfinityDuty},
  };
}

}  // namespace corvantis
