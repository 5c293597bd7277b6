#include "ui/ingame/incident/dutyquestions.h"

#include <cstdlib>
#include <memory>
#include <optional>

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

void AskWhilePaused(std::string question, const char* yes, std::function<void()> confirmed) {
  // Whatever else closes the window lets time go on too.
  const auto clock = std::make_shared<std::optional<StoppedClock>>(std::in_place);
  PopUpWindow::CreatePopUpWindow({.text = std::move(question),
                                  .confirmationEvent = [=] { clock->reset(), confirmed(); },
                                  .cancelEvent = [clock] { clock->reset(); },
                                  .confirmationText = yes,
                                  .cancelText = "No"});
}

constexpr const char* IGNORE = "text.descriptions.Text_Button_Info_IncidentInfo_InGameUI2";

}  // namespace

void AskToIgnoreCall(std::shared_ptr<Conversation> call) {
  AskWhilePaused("text.descriptions.Call Incident Ignore", IGNORE,
                 [call] { GameManager::instance->callWindow->IgnoreCallIncident(*call); });
}

void AskToIgnoreScene(std::shared_ptr<IncidentScene> scene) {
  const bool isReport = scene->isCallerScene || scene->spawnedByCall;
  AskWhilePaused(isReport ? "text.descriptions.Call Incident Ignore"
                          : LXManager::GetFormat("text.calls.ignoreQuestion", std::abs(scene->opinionOnIgnore)),
                 IGNORE, [scene] { scene->Ignore(); });
}

void AskToQuitDuty() {
  AskWhilePaused("text.descriptions.Confirm Exit Duty", "Yes",
                 [] { GameManager::instance->ForceFinishDuty(ForceFinishType::IGNORE_ALL); });
}

}  // namespace corvantis
