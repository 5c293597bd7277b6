#include "ui/ingame/incident/dutyquestions.h"

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "duty/gamemanager.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

void AskWhilePaused(const char* question, const char* yes, std::function<void()> confirmed) {
  const auto resume = [wasPaused = TimeController::Paused()] {
    if (!wasPaused) TimeController::UnPauseGame();
  };
  TimeController::PauseGame();
  PopUpWindow::CreatePopUpWindow({.text = question,
                                  .confirmationEvent = [=] { resume(), confirmed(); },
                                  .cancelEvent = resume,
                                  .confirmationText = yes,
                                  .cancelText = "No"});
}

}  // namespace

void AskToIgnoreCall(std::shared_ptr<Conversation> call) {
  AskWhilePaused("text.descriptions.Call Incident Ignore", "text.descriptions.Text_Button_Info_IncidentInfo_InGameUI2",
                 [call] { GameManager::instance->callWindow->IgnoreCallIncident(*call); });
}

void AskToQuitDuty() {
  AskWhilePaused("text.descriptions.Confirm Exit Duty", "Yes",
                 [] { GameManager::instance->ForceFinishDuty(ForceFinishType::IGNORE_ALL); });
}

}  // namespace corvantis
