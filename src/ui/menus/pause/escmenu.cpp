#include "ui/menus/pause/escmenu.h"

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "duty/timecontroller.h"
#include "engine/app/application.h"
#include "engine/ui/button.h"
#include "flow/sceneloader.h"
#include "model/saves/gamesaves.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {

void EscMenu::Describe(engine::Members<EscMenu>& m) {
  m.Base<Component>()("escPopUp", &EscMenu::escPopUp_)("backBtn", &EscMenu::backBtn_);
  m("goToMenuBtn", &EscMenu::goToMenuBtn_)("exitGameBtn", &EscMenu::exitGameBtn_);
}
REGISTER_TYPE(EscMenu);

void EscMenu::Toggle() {
  if (instance) instance->SetOpen(!IsEscActive());
}

bool EscMenu::IsEscActive() { return instance && instance->escPopUp_->IsActive(); }

void EscMenu::Started() {
  engine::Application& application = *engine::Application::Current();
  ButtonAssignment::Assign(*backBtn_, Toggle);
  ButtonAssignment::Assign(*goToMenuBtn_, [this] { Leave("text.descriptions.MainMenu", [] { ReturnToMenu(); }); });
  ButtonAssignment::Assign(*exitGameBtn_, [this, &application] {
    Leave("text.descriptions.Text_ExitButton_Canvas2", [&application] { application.Quit(); });
  });
  application.PausedInBackground.Add(this, [this](bool paused) {
    if (paused && GameManager::instance->gameMode == GameMode::DUTY) SetOpen(true);
  });
}

void EscMenu::Update() {
  if (!escapeIsTaken_ && engine::Input::Current().WasKeyPressed(engine::keys::ESCAPE)) Toggle();
}

void EscMenu::LateUpdate() { escapeIsTaken_ = PopUpWindow::IsPopUpWindowActive(); }

void EscMenu::SetOpen(bool open) {
  if (open == IsEscActive() || (open && SceneLoader::instance->IsLoading())) return;
  escPopUp_->SetActive(open);
  StopDuty(open && GameManager::instance->gameMode == GameMode::DUTY);
}

void EscMenu::StopDuty(bool stop) {
  GameManager& game = *GameManager::instance;
  if (stop == game.gameStopped) return;
  if (stop) wasPaused_ = TimeController::Paused();
  if (!wasPaused_) stop ? TimeController::StopGame() : TimeController::UnStopGame();
  game.gameStopped = stop;
  game.GameStoppedChanged(stop);
}

// Only management can be saved. Where something would be lost, the player is asked.
void EscMenu::Leave(const std::string& confirmKey, std::function<void()> leave) {
  const auto closeAndLeave = [this, leave = std::move(leave)] {
    SetOpen(false);
    leave();
  };
  if (GameManager::instance->gameMode != GameMode::MANAGEMENT)
    return AskToLeave("text.descriptions.Your current progress will be lost", confirmKey, closeAndLeave);
  GameSaves::Autosave([menu = engine::Ref<EscMenu>(this), confirmKey, closeAndLeave](bool saved) {
    if (menu) saved ? closeAndLeave() : menu->AskToLeave("text.menu.leaveUnsaved", confirmKey, closeAndLeave);
  });
}

void EscMenu::AskToLeave(const std::string& questionKey, const std::string& confirmKey, std::function<void()> leave) {
  PopUpWindow::CreatePopUpWindow(
      {.text = LXManager::Get(questionKey),
       .confirmationEvent = std::move(leave),
       .confirmationText = LXManager::Get(confirmKey),
       .cancelText = LXManager::Get("text.descriptions.Text_CancelBtn_Buttons_Canvas_UIRoot (AddDistricts)")});
}

}  // namespace corvantis
