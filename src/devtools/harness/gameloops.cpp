/*
 * Drives the game through whole duties and through repeated loading without a player. SwitchDuties
 * finishes one duty after the other until the duty number reaches its target, and LoadAndLeaveGame
 * opens the same save again and again. Both wait in EnterLoadedGame for the scene loader, and both
 * stop with an exception as soon as a round fails.
 */
#include "devtools/harness/gameloops.h"

#include <stdexcept>

#include "duty/dutyresult.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "flow/sceneloader.h"
#include "game/gamemanager.h"
#include "level/duty.h"
#include "level/saves/gamesaves.h"
#include "ui/menus/districts/districtsviewpanel.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {
namespace {

engine::Routine SwitchCurrentDuty() {
  GameManager& game = *GameManager::instance;
  // A duty that is already running is finished as it is; StartDutyNow is called only when there is
  // none.
  if (!game.IsOnDuty() && !ManagementController::Current().StartDutyNow())
    throw std::runtime_error(
        "The duty can't start: a squad isn't ready, a district must be taken on, or a tutorial speaks first");
  engine::Subscriber listener;
  bool goesOn = false;
  // Has to listen before the duty is finished, because goesOn is read straight afterwards. It
  // stays false unless a regular result was reported.
  game.DutySettled.Add(&listener,
                       [&](const DutyResult& result) { goesOn = result.state == DutySummaryState::REGULAR; });
  FinishDutyWithAddReputation();
  if (!goesOn) throw std::runtime_error("The game is over");
  game.CloseSummary();
  if (auto* districts = engine::World::Current().Find<DistrictsViewPanel>()) districts->InvokeStartActionStartBtn();
  co_await EnterLoadedGame();
}

}  // namespace

bool IsGameRunning() { return GameManager::instance && GameManager::instance->gameMode != GameMode::UNSET; }

engine::Routine EnterLoadedGame() {
  SceneLoader& loader = *SceneLoader::instance;
  // The second condition ends the wait when nothing is being loaded any more, which would
  // otherwise last for ever.
  co_await engine::Until([&] { return loader.CanActivate() || !loader.IsLoading(); });
  loader.HideLoader();
}

void FinishDutyWithAddReputation() {
  // Added first, so that it is already there when the duty is finished.
  LevelDataHelper::AddReputation(1000, ReputationInfo::Reason::debug);
  GameManager::instance->ForceFinishDuty(ForceFinishType::SOLVE_ALL);
}

// Each round finishes a duty or throws.
engine::Routine SwitchDuties(int target) {
  // A round closes only the summary of the duty it has finished, so one left open from before is
  // closed here.
  if (IsGameRunning()) GameManager::instance->CloseSummary();
  while (IsGameRunning() && LevelDataHelper::DutyNumber() < target) co_await SwitchCurrentDuty();
}

engine::Routine LoadAndLeaveGame(std::filesystem::path save, int times, float pause) {
  for (int round = 1; round <= times; ++round) {
    const auto level = GameSaves::OpenSave(save, false);
    if (level) StartGame(level);
    co_await EnterLoadedGame();
    // A save that could be opened may still lead back to the menu, so the running game is checked
    // as well, and only after the wait.
    if (!level || !IsGameRunning()) throw std::runtime_error(save.filename().string() + " can't be loaded");
    co_await engine::Seconds(pause);
    ReturnToMenu();
    co_await engine::Seconds(pause);
    engine::Log(engine::Format("Loaded and left the game: {0} of {1}", round, times));
  }
}

}  // namespace corvantis
