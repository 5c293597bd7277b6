#include "engine/ui/controls/textfield.h"

#include "engine/base/type.h"
#include "engine/graphics/window.h"
#include "engine/input/clipboard.h"
#include "engine/ui/controls/fieldtext.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/text.h"

namespace engine {

using Unit = TextEdit::Unit;
using Way = TextEdit::Way;

void TextField::Describe(Members<TextField>& m) {
  m.Base<Control>()("text", &TextField::text_)("kind", &TextField::kind_)("limit", &TextField::limit_);
  m("hasLines", &TextField::hasLines_)("selectsAll", &TextField::selectsAll_)("bringsBack", &TextField::bringsBack_)
      .NotSaved("placeholder", &TextField::placeholder_);
}
REGISTER_TYPE(TextField);

void TextField::TakeRules() { edit_.kind = kind_, edit_.limit = limit_, edit_.hasLines = hasLines_; }

void TextField::MembersChanged() {
  Control::MembersChanged();
  TakeRules();
}

void TextField::Created() {
  TakeRules();
  if (edit_.Text().empty()) edit_.SetText(text_);
  Show();
}

void TextField::SetText(std::string_view text, Tell tell) {
  TakeRules();  // it may not have been active yet
  const std::string before = edit_.Text();
  edit_.SetText(text);
  Show();
  if (tell == Tell::LISTENERS && before != edit_.Text()) Changed(edit_.Text());
}

void TextField::Show() {
  if (placeholder_) placeholder_->SetEnabled(edit_.Text().empty());
  if (auto* shown = Object().Get<FieldText>()) shown->Show(edit_, placeholder_, HasKeyboard());
}

// Not yet when it is pressed, or it would scroll away from under the pointer.
void TextField::Edited(bool changed) {
  ScrollView::Reveal(Object());
  Show();
  if (changed) Changed(edit_.Text());
}

void TextField::PointerPressed(const PointerEvent& event) {
  Control::PointerPressed(event);
  const auto* shown = Object().Get<FieldText>();
  if (event.button != PointerButton::LEFT || !IsInteractable() || !shown) return;
  const bool isFirst = !HasKeyboard();
  Input::Current().Focus(this);
  if (!(selectsAll_ && isFirst)) edit_.MoveTo(shown->IndexAt(event.position), Input::Current().IsShiftHeld());
  Show();
}

void TextField::PointerClicked(const PointerEvent& event) {
  if (event.clicks != 2 || !HasKeyboard()) return;
  edit_.SelectWord(edit_.Caret());
  Show();
}

void TextField::Dragged(const PointerEvent& event) {
  const auto* shown = Object().Get<FieldText>();
  if (event.button != PointerButton::LEFT || !HasKeyboard() || !shown) return;
  edit_.MoveTo(shown->IndexAt(event.position), true);
  Show();
}

void TextField::KeyboardGained() {
  Window::SetTextInput(true);
  before_ = edit_.Text();
  edit_.SelectAll();
  Control::KeyboardGained();
  Show();
}

void TextField::KeyboardLost() {
  Window::SetTextInput(false);
  Control::KeyboardLost();
  edit_.MoveTo(edit_.Caret(), false);
  Show();
  Ended(edit_.Text());
}

void TextField::TextEntered(std::string_view text) { Edited(edit_.Insert(text)); }

void TextField::KeyTyped(int key) {
  if (keyFilter && keyFilter(key)) return;
  if (Input::Current().IsControlHeld())
    HandleWithControl(key);
  else
    Handle(key);
}

void TextField::Handle(int key) {
  const bool selects = Input::Current().IsShiftHeld();
  const auto* shown = Object().Get<FieldText>();
  switch (key) {
    case keys::LEFT:
    case keys::RIGHT:
      edit_.Move(key == keys::LEFT ? Way::BACK : Way::ON, Unit::CHARACTER, selects);
      return Show();
    case keys::UP:
    case keys::DOWN:
      if (shown) edit_.MoveTo(shown->Beside(edit_.Caret(), key == keys::UP ? -1 : 1), selects);
      return Show();
    case keys::HOME:
    case keys::END:
      edit_.Move(key == keys::HOME ? Way::BACK : Way::ON, Unit::ALL, selects);
      return Show();
    case keys::BACKSPACE:
      return Edited(edit_.Erase(Way::BACK, Unit::CHARACTER));
    case keys::DELETE:
      return Edited(edit_.Erase(Way::ON, Unit::CHARACTER));
    case keys::RETURN:
    case keys::KEYPAD_ENTER:
      if (hasLines_) return Edited(edit_.Insert("\n"));
      return Submitted(edit_.Text());
    case keys::ESCAPE:
      if (bringsBack_) SetText(before_);
      [[fallthrough]];
    default:
      Control::KeyTyped(key);
  }
}

void TextField::HandleWithControl(int key) {
  const bool selects = Input::Current().IsShiftHeld();
  switch (key) {
    case keys::LEFT:
    case keys::RIGHT:
      edit_.Move(key == keys::LEFT ? Way::BACK : Way::ON, Unit::WORD, selects);
      return Show();
    case keys::BACKSPACE:
      return Edited(edit_.Erase(Way::BACK, Unit::WORD));
    case keys::DELETE:
      return Edited(edit_.Erase(Way::ON, Unit::WORD));
    case keys::RETURN:
      return Submitted(edit_.Text());
    case 'a':
      edit_.SelectAll();
      return Show();
    case 'c':
      return Copy();
    case 'x':
      Copy();
      return Edited(!edit_.Selected().empty() && edit_.Erase(Way::ON, Unit::CHARACTER));
    case 'v':
      return Edited(edit_.Insert(ReadClipboard()));
    default:
      break;
  }
}

void TextField::Copy() const {
  if (kind_ != TextKind::PASSWORD && !edit_.Selected().empty()) WriteClipboard(std::string(edit_.Selected()));
}

}  // namespace engine
