// The one window that stops the player with a notice or a question:
//   PopUpWindow::CreatePopUpWindow({.text = …, .confirmationEvent = …, .cancelText = "No"});
#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Button;
class Toggle;
}  // namespace engine

namespace corvantis {

// Texts may be keys.
struct PopUp {
  std::string title, text;
  // A button closes the window and runs its action. Escape is the cancel button.
  std::function<void()> confirmationEvent, cancelEvent, optionalEvent;
  // "Yes" and "No" are translated. The other two buttons are there only when they have a text.
  std::string confirmationText = "Yes", cancelText, optionalButtonText;
  std::string secondText, thirdText;  // stands out below the text; small, at the end
  bool showVersion = false;
};

// One of two ways to go on. Escape takes neither.
struct PopUpChoice {
  std::string title, description;
  std::function<void()> onClickAction;
};

class PopUpWindow final : public engine::Component {
 public:
  static constexpr const char* typeName = "PopUpWindow";
  static void Describe(engine::Members<PopUpWindow>& members);

  // In front of everything in the current scene, in the place of one that is open.
  static void CreatePopUpWindow(PopUp popUp);
  static void CreateNotice(std::string text);  // with "OK" alone
  static void CreateVerticalPopUp(std::string title, PopUpChoice one, PopUpChoice two);
  // Asks how units are to be sent, and stores the answer.
  static void CreateControlsSelectPopUp(std::function<void()> modernChosen, std::function<void()> classicChosen);
  // Adds "Don't show again" for the suggested city to the one that is open.
  static void ShowToggle();
  static void Hide();
  static bool IsPopUpWindowActive();

 private:
  static PopUpWindow& Open();
  void Fill(PopUp popUp);
  void OnKey(int key);

  std::function<void()> escape_;  // none: it has to be answered
  engine::Ref<engine::Button> confirmationButton_, cancelButton_, optionalButton_, optionOne_, optionTwo_;
  engine::Ref<engine::Toggle> dontShowAgainToggle_;
};

}  // namespace corvantis
