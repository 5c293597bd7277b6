#include "duty/analytics/logexitstate.h"

#include "calls/callwindow.h"
#include "duty/dutyresult.h"
#include "engine/app/application.h"
#include "game/gamemanager.h"
#include "level/duty.h"
#include "services/analytics/analytics.h"

namespace corvantis {

void LogExitState::InitializeSingleton() {
  using LevelDataHelper::DutyNumber;
  GameManager& game = *GameManager::instance;
  game.callWindow->CallStarting.Add(this, [this](const std::string& id, StartCallEventArgs&) { lastCall_ = id; });
  game.ManagementStarted.Add(this, [this](int finished) { SetStatus("Management", finished + 1); });
  game.DutyStarted.Add(this, [this] { SetStatus("Duty", DutyNumber() + 1); });
  game.DutySettled.Add(
      this, [this](const DutyResult& result) { SetStatus("Summary_" + engine::NameOf(result.state), DutyNumber()); });
  engine::Application::Current()->Quitting.Add(this, [this] { LogExit(false); });
}

void LogExitState::SetStatus(std::string status, int duty) {
  currentStatus_ = std::move(status);
  currentDuty_ = duty;
  lastCall_.clear();
}

void LogExitState::LogExit(bool exitToMenu) const {
  Analytics::LogEvent({exitToMenu ? "Alpha - Exit to menu" : "Alpha - Exit game", "Duty" + std::to_string(currentDuty_),
                       lastCall_.empty() ? currentStatus_ : currentStatus_ + "/" + lastCall_});
}

}  // namespace corvantis
