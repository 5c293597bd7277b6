#include "ui/ingame/incident/dutyquestions.h"

#include <memory>
#include <optional>

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "game/gamemanager.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

void AskWhilePaused(std::string question, const char* yes, std::function<void()> confirmed) {
  // The window's handlers own it, so time goes on however the window is closed.
  const auto clock = std::make_shared<std::optional<StoppedClock>>(std::in_place);
  PopUpWindow::CreatePopUpWindow({.text = std::move(question),
                                  .confirmationEvent = [=] { clock->reset(), confirmed(); },
                                  .cancelEvent = [clock] { clock->reset(); },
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
