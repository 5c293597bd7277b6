// The one window that stops the player with a notice or a question:
//   PopUpWindow::CreatePopUpWindow({.text = …, .confirmationEvent = …, .cancelText = "No"});
#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

struct PopUp {
  std::string text;
  // A button closes the window and runs its action. Escape is the cancel button.
  std::function<void()> confirmationEvent, cancelEvent, optionalEvent;
  // "Yes" and "No" are translated. The other two buttons are there only when they have a text.
  std::string confirmationText = "Yes", cancelText, optionalButtonText;
};

class PopUpWindow final : public engine::Component {
 public:
  static constexpr const char* typeName = "PopUpWindow";
  static void Describe(engine::Members<PopUpWindow>& members);

  // In front of everything in the current scene, in the place of one that is open.
  static void CreatePopUpWindow(PopUp popUp);
  static void CreateNotice(std::string text);  // with "OK" alone
  static void Hide();
  static bool IsPopUpWindowActive();

 private:
  void Fill(PopUp popUp);
  void Update() override;

  bool escapeCancels_ = false;
  engine::Ref<engine::Text> text_;
  engine::Ref<engine::Button> confirmationButton_, cancelButton_, optionalButton_;
};

}  // namespace corvantis
