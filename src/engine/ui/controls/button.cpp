#include "engine/ui/controls/button.h"

#include <array>

#include "engine/base/type.h"

namespace engine {

void Button::Describe(Members<Button>& m) { m.Base<Control>(); }
REGISTER_TYPE(Button);

void Button::Click() {
  if (IsActive() && IsInteractable()) WasClicked();
}

void Button::PointerClicked(const PointerEvent& event) {
  if (event.button == PointerButton::LEFT) Click();
}

std::span<const int> Button::Keys() const {
  static constexpr std::array KEYS{keys::TAB, keys::ESCAPE, keys::RETURN, keys::KEYPAD_ENTER, keys::SPACE};
  return KEYS;
}

void Button::KeyTyped(int key) {
  const bool presses = key == keys::RETURN || key == keys::KEYPAD_ENTER || key == keys::SPACE;
  if (!presses) return Control::KeyTyped(key);
  if (!Input::Current().IsHeld(key)) Click();  // once, however long it is held
}

}  // namespace engine
