#include "ui/toolkit/controls/holdablebutton.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {

void HoldableButton::Describe(engine::Members<HoldableButton>& m) {
  m.Base<Button>()("fill", &HoldableButton::fill_).NotSaved("caption", &HoldableButton::caption_);
  m.NotSaved("progressText", &HoldableButton::progressText_);
}
REGISTER_TYPE(HoldableButton);

void HoldableButton::PointerPressed(const engine::PointerEvent& event) {
  if (event.button == engine::PointerButton::LEFT) hasActed_ = false;
  Button::PointerPressed(event);
}

// A click that was too short gets an explanation.
void HoldableButton::PointerClicked(const engine::PointerEvent&) {
  if (!hasActed_ && IsInteractable()) Explain();
}

// Keys have to be held as well.
void HoldableButton::KeyTyped(int key) {
  if (key == engine::keys::TAB || key == engine::keys::ESCAPE) return Button::KeyTyped(key);
  if (!IsInteractable() || engine::Input::Current().IsHeld(key)) return;
  heldKey_ = key;
  hasActed_ = false;
  Explain();
}

void HoldableButton::Explain() {
  auto* trigger = Object().Get<TooltipTrigger>();
  if (!trigger) (trigger = &Object().Add<TooltipTrigger>())->SetTooltip("text.toolkit.hold");
  trigger->ShowTooltip(1.5f);
}

bool HoldableButton::IsHeld() const {
  const bool byKey = HasKeyboard() && IsInteractable() && engine::Input::Current().IsHeld(heldKey_);
  return byKey || State() == engine::ControlState::PRESSED;
}

void HoldableButton::Update() {
  const bool isHeld = IsHeld() && !hasActed_;
  if (!isHeld && filled_ == 0) return;
  const float step = engine::TheClock().FrameTime() / engine::Layouts::Current().GetStyles().Seconds("hold");
  SetFilled(std::clamp(filled_ + (isHeld ? step : -step), 0.0f, 1.0f));
  if (filled_ < 1) return;
  hasActed_ = true;
  SetFilled(0);
  Click();
}

void HoldableButton::Disabled() {
  Button::Disabled();
  SetFilled(0);
}

void HoldableButton::SetProgressText(std::string text) { progressText_->SetText(std::move(text)); }

void HoldableButton::SetFilled(float filled) {
  fill_->SetFilled(filled_ = filled);
  if (!progressText_ || progressText_->GetText().empty()) return;
  progressText_->Object().SetActive(IsFilling());
  caption_->SetAlpha(IsFilling() ? 0 : 1);
}

}  // namespace corvantis
