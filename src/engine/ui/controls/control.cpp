#include "engine/ui/controls/control.h"

#include <array>
#include <utility>

#include "engine/base/type.h"
#include "engine/ui/controls/controllook.h"
#include "engine/ui/controls/focusframe.h"
#include "engine/ui/controls/taborder.h"
#include "engine/ui/layout/layoutgroup.h"
#include "engine/ui/layout/layouts.h"

namespace engine {
namespace {

// Those that aren't active look when they are enabled.
void TellLooks(const SceneObject& object, const Control& control) {
  if (!object.IsActive()) return;
  const auto& components = object.Components();
  for (size_t i = 0; i < components.size(); ++i)
    if (auto* look = dynamic_cast<ControlLook*>(components[i].get()); look && components[i]->IsActive())
      look->ControlChanged(control);
  for (const auto& child : object.Children())
    if (!child->Get<Control>()) TellLooks(*child, control);
}

}  // namespace

void Control::Describe(Members<Control>& m) {
  m.Base<Component>()("interactable", &Control::interactable_)("tabStop", &Control::tabStop_);
}

bool Control::IsInteractable() const { return interactable_ && CanvasGroup::IsInteractable(Object()); }

void Control::SetInteractable(bool interactable) {
  if (interactable_ == interactable) return;
  interactable_ = interactable;
  Refresh();
}

ControlState Control::FindState() const {
  if (!IsInteractable()) return ControlState::DISABLED;
  if (!hovered_) return ControlState::NORMAL;
  return pressed_ ? ControlState::PRESSED : ControlState::HOVERED;
}

void Control::Refresh(bool alsoWithoutChange) {
  const ControlState before = std::exchange(state_, FindState());
  if (state_ == ControlState::DISABLED && hasKeyboard_) Input::Current().Focus(nullptr);
  if (state_ == before && !alsoWithoutChange) return;
  LowerContent();
  TellLooks(Object(), *this);
  if (state_ != before) StateChanged();
}

// What a pressed control holds stands a pixel lower.
void Control::LowerContent() {
  const bool lowers = state_ == ControlState::PRESSED;
  if (std::exchange(lowered_, lowers) == lowers) return;
  if (auto* group = Object().Get<LayoutGroup>()) {
    Padding padding = group->GetPadding();
    const float by = lowers ? 1 : -1;
    padding.top += by, padding.bottom -= by;
    group->SetPadding(padding);
  }
}

void Control::Enabled() { Refresh(); }

void Control::Disabled() {
  if (hasKeyboard_) Input::Current().Focus(nullptr);
  hovered_ = pressed_ = false;  // shown when it is enabled again
}

void Control::ForgetPress() {
  pressed_ = false;
  Refresh();
}

void Control::PointerEntered(const PointerEvent&) {
  hovered_ = true;
  Refresh();
}

void Control::PointerExited(const PointerEvent&) {
  hovered_ = false;
  Refresh();
}

void Control::PointerPressed(const PointerEvent& event) {
  if (event.button != PointerButton::LEFT) return;
  pressed_ = true;
  Refresh();
}

void Control::PointerReleased(const PointerEvent& event) {
  if (event.button == PointerButton::LEFT) ForgetPress();
}

std::span<const int> Control::Keys() const {
  static constexpr std::array KEYS{keys::TAB, keys::ESCAPE};
  return KEYS;
}

void Control::KeyTyped(int key) {
  if (key == keys::TAB) MoveKeyboard();
  if (key == keys::ESCAPE) Input::Current().Focus(nullptr);
}

void Control::KeyboardGained() {
  hasKeyboard_ = true;
  if (!Object().Get<FocusFrame>())
    Object().Add<FocusFrame>().SetColor(Layouts::Current().GetStyles().GetColor("paper"));
  Refresh(true);
}

void Control::KeyboardLost() {
  hasKeyboard_ = false;
  Refresh(true);
}

}  // namespace engine
