#include "ui/menus/options/controlsbutton.h"

#include "engine/base/type.h"
#include "engine/ui/graphics/text.h"
#include "ui/toolkit/controls/keyhint.h"

namespace corvantis {

void ControlsButton::Describe(engine::Members<ControlsButton>& m) {
  m.Base<Button>()("keyName", &ControlsButton::keyName_);
}
REGISTER_TYPE(ControlsButton);

void ControlsButton::SetKey(int key) {
  currentButton_ = key;
  setting_ = false;
  keyName_->SetText(KeyLabel(key));
}

void ControlsButton::WasClicked() {
  engine::Input::Current().Focus(this);
  setting_ = true;
  keyName_->SetKey("text.options.pressKey");
}

void ControlsButton::KeyTyped(int key) {
  if (!setting_) return Button::KeyTyped(key);
  SetKey(key == engine::keys::ESCAPE ? currentButton_ : key);
  engine::Input::Current().Focus(nullptr);  // or Space would press it again
  KeyChosen(currentButton_);
}

void ControlsButton::KeyboardLost() {
  Button::KeyboardLost();
  SetKey(currentButton_);
}

}  // namespace corvantis
