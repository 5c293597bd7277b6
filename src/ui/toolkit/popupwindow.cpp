#include "ui/toolkit/popupwindow.h"

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/ui/button.h"
#include "engine/ui/layouts.h"
#include "engine/ui/text.h"

namespace corvantis {
namespace {

engine::Ref<PopUpWindow> open;

void Wire(engine::Button& button, const std::string& text, std::function<void()> action) {
  button.Object().SetActive(!text.empty());
  button.Object().GetInChildren<engine::Text>()->SetText(text == "Yes"  ? LXManager::Get("text.descriptions.Yes")
                                                         : text == "No" ? LXManager::Get("text.descriptions.No")
                                                                        : text);
  // Closed first: the action may open the next one.
  ButtonAssignment::Assign(button, [action = std::move(action)] {
    PopUpWindow::Hide();
    if (action) action();
  });
}

}  // namespace

void PopUpWindow::Describe(engine::Members<PopUpWindow>& m) {
  m.Base<Component>()("text", &PopUpWindow::text_)("confirmationButton", &PopUpWindow::confirmationButton_);
  m("cancelButton", &PopUpWindow::cancelButton_)("optionalButton", &PopUpWindow::optionalButton_);
}
REGISTER_TYPE(PopUpWindow);

void PopUpWindow::CreatePopUpWindow(PopUp popUp) {
  if (open) engine::LogError("preventym doubel click ignorecall or why we show popup when we not hide prevs");
  Hide();
  const engine::SceneObject* panel = engine::Layouts::Current().Build("PopUpPanel");
  open = panel ? panel->Get<PopUpWindow>() : nullptr;
  if (open) open->Fill(std::move(popUp));
}

void PopUpWindow::CreateNotice(std::string text) {
  CreatePopUpWindow({.text = std::move(text), .confirmationText = LXManager::Get("text.descriptions.OkPopUp")});
}

void PopUpWindow::Hide() {
  if (!open) return;
  engine::SceneObject& panel = std::exchange(open, nullptr)->Object();
  panel.SetActive(false);
  panel.Destroy();
}

bool PopUpWindow::IsPopUpWindowActive() { return open; }

void PopUpWindow::Fill(PopUp popUp) {
  text_->SetText(std::move(popUp.text));
  Wire(*confirmationButton_, popUp.confirmationText.empty() ? "Yes" : popUp.confirmationText, popUp.confirmationEvent);
  Wire(*cancelButton_, popUp.cancelText, popUp.cancelEvent);
  Wire(*optionalButton_, popUp.optionalButtonText, popUp.optionalEvent);
  escapeCancels_ = popUp.cancelEvent || !popUp.cancelText.empty();
}

void PopUpWindow::Update() {
  if (escapeCancels_ && engine::Input::Current().WasKeyPressed(engine::keys::ESCAPE)) cancelButton_->Clicked();
}

}  // namespace corvantis
