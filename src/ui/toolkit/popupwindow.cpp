#include "ui/toolkit/popupwindow.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/audio/buttonassignment.h"
#include "engine/base/log.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "services/analytics/analytics.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

engine::Ref<PopUpWindow> open;

// Closed first: the action may open the next one.
void CloseAndRun(engine::Button& button, std::function<void()> action) {
  ButtonAssignment::Assign(button, [action = std::move(action)] {
    PopUpWindow::Hide();
    if (action) action();
  });
}

void Wire(engine::Button& button, const std::string& text, std::function<void()> action) {
  button.Object().SetActive(!text.empty());
  const bool isWord = text == "Yes" || text == "No";
  button.Object().GetInChildren<engine::Text>()->SetKey(isWord ? "text.descriptions." + text : text);
  CloseAndRun(button, std::move(action));
}

void Wire(engine::Button& button, PopUpChoice choice) {
  SetText(button.Object(), "name", std::move(choice.title));
  SetText(button.Object(), "description", std::move(choice.description));
  CloseAndRun(button, std::move(choice.onClickAction));
}

PopUpChoice ControlsChoice(const std::string& name, MobileControlsType type, std::function<void()> then) {
  const std::string key = "text.descriptions." + name;
  return {key, key + "Description", [name, type, then] {
            Config& config = Config::instance();
            config.playerConfig.preferredControlsTypeChosen = true;
            config.playerConfig.preferredControlsType = type;
            config.SavePlayerConfig();
            Analytics::LogEvent({"Controls Type", "Selected", name});
            if (then) then();
          }};
}

}  // namespace

void PopUpWindow::Describe(engine::Members<PopUpWindow>& m) {
  m.Base<Component>()("confirmationButton", &PopUpWindow::confirmationButton_);
  m("cancelButton", &PopUpWindow::cancelButton_)("optionalButton", &PopUpWindow::optionalButton_);
  m("optionOne", &PopUpWindow::optionOne_)("optionTwo", &PopUpWindow::optionTwo_);
  m("dontShowAgainToggle", &PopUpWindow::dontShowAgainToggle_);
}
REGISTER_TYPE(PopUpWindow);

PopUpWindow& PopUpWindow::Open() {
  if (open) engine::LogError("preventym doubel click ignorecall or why we show popup when we not hide prevs");
  Hide();
  open = engine::Layouts::Current().Build("PopUpPanel")->Get<PopUpWindow>();
  engine::Input::Current().KeyLeft.Add(open.Get(), &PopUpWindow::OnKey);
  return *open;
}

void PopUpWindow::CreatePopUpWindow(PopUp popUp) { Open().Fill(std::move(popUp)); }

void PopUpWindow::CreateNotice(std::string text) {
  CreatePopUpWindow({.text = std::move(text), .confirmationText = "text.descriptions.OkPopUp"});
}

void PopUpWindow::CreateVerticalPopUp(std::string title, PopUpChoice one, PopUpChoice two) {
  PopUpWindow& window = Open();
  SetText(window.Object(), "title", std::move(title));
  Part(window.Object(), "choices").SetActive(true);
  window.escape_ = Hide;
  Wire(*window.optionOne_, std::move(one));
  Wire(*window.optionTwo_, std::move(two));
}

void PopUpWindow::CreateControlsSelectPopUp(std::function<void()> modernChosen, std::function<void()> classicChosen) {
  CreateVerticalPopUp("text.descriptions.SelectControlsType",
                      ControlsChoice("Default", MobileControlsType::Modern, std::move(modernChosen)),
                      ControlsChoice("Classic", MobileControlsType::Classic, std::move(classicChosen)));
}

void PopUpWindow::ShowToggle() {
  if (!open) return;
  open->dontShowAgainToggle_->Object().Parent()->SetActive(true);
  open->dontShowAgainToggle_->Changed.Add(open.Get(), [](bool on) {
    Config::instance().playerConfig.options.gameplay.dontShowSuggestedCityPopUp = on;
    Config::instance().SavePlayerConfig();
  });
}

void PopUpWindow::Hide() {
  if (!open) return;
  engine::SceneObject& panel = std::exchange(open, nullptr)->Object();
  panel.SetActive(false);
  panel.Destroy();
}

bool PopUpWindow::IsPopUpWindowActive() { return open; }

void PopUpWindow::Fill(PopUp popUp) {
  SetText(Object(), "title", std::move(popUp.title));
  SetText(Object(), "text", std::move(popUp.text));
  SetText(Object(), "secondText", std::move(popUp.secondText));
  SetText(Object(), "thirdText", std::move(popUp.thirdText));
  Part(Object(), "version").SetActive(popUp.showVersion);
  Part(Object(), "buttons").SetActive(true);
  Wire(*confirmationButton_, popUp.confirmationText.empty() ? "Yes" : popUp.confirmationText, popUp.confirmationEvent);
  Wire(*cancelButton_, popUp.cancelText, popUp.cancelEvent);
  Wire(*optionalButton_, popUp.optionalButtonText, popUp.optionalEvent);
  if (popUp.cancelEvent || !popUp.cancelText.empty()) escape_ = [this] { cancelButton_->Clicked(); };
}

// Whatever lies behind the window never hears of Escape.
void PopUpWindow::OnKey(int key) {
  if (key != engine::keys::ESCAPE || open != this) return;
  if (engine::Input::Current().ConsumeKey(key) && escape_) std::exchange(escape_, nullptr)();
}

}  // namespace corvantis
