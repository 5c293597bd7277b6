#include "ui/toolkit/controls/uitoggler.h"

#include "core/audio/buttonassignment.h"
#include "engine/input/input.h"
#include "engine/ui/controls/taborder.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/rectangle.h"
#include "game/gamemanager.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {

void UiToggler::Describe(engine::Members<UiToggler>& m) {
  m.Base<Component>()("target", &UiToggler::target_)("auxTargets", &UiToggler::auxTargets_);
  m.NotSaved("group", &UiToggler::group_)("hideOnDutyEnd", &UiToggler::hideOnDutyEnd_);
  m("toggleOnHover", &UiToggler::toggleOnHover_)("closesOnPressOutside", &UiToggler::closesOnPressOutside_);
}
void UiToggleGroup::Describe(engine::Members<UiToggleGroup>& m) {
  m.Base<Component>()("allowsNone", &UiToggleGroup::allowsNone_);
}
REGISTER_TYPE(UiToggler);
REGISTER_TYPE(UiToggleGroup);

void UiToggler::Created() {
  ButtonAssignment::Assign(*Object().Get<engine::Button>(), [this] { ToggleTarget(); });
  if (group_) group_->togglers_.push_back(this);
  if (hideOnDutyEnd_ && GameManager::instance) {
    GameManager::instance->DutyEnded.Add(this, [this] { SetState(false); });
    ManagementController::Current().viewOnlyChange.Add(this, [this](bool) { SetState(false); });
  }
  if (closesOnPressOutside_) engine::Input::Current().KeyLeft.Add(this, &UiToggler::CloseByEscape);
  ShowState();
}

void UiToggler::SetState(bool shown) {
  const bool changed = shown != IsToggled();
  target_->SetActive(shown);
  ShowState();
  if (shown && group_) group_->HideOthers(this);
  if (changed) StateChanged(shown);
}

void UiToggler::ShowState() const {
  for (engine::SceneObject* element : auxTargets_) element->SetActive(IsToggled());
  if (auto* toggle = Object().Get<engine::Toggle>()) toggle->SetOn(IsToggled(), engine::Tell::NOBODY);
}

void UiToggler::ToggleTarget() {
  if (toggleCondition && !toggleCondition()) return ShowState();
  const bool staysOpen = toggleOnHover_ || (group_ && !group_->allowsNone_);
  SetState(staysOpen || !IsToggled());
}

void UiToggler::PointerEntered(const engine::PointerEvent&) {
  if (toggleOnHover_ && !IsToggled()) ToggleTarget();
}

// The gap between the two counts as well, or the pointer could never reach the panel.
bool UiToggler::IsPointerInside() const {
  constexpr float GAP = 12;
  const engine::Vector2 pointer = engine::Input::Current().MousePosition();
  const engine::Rect panel = engine::Rectangle::Of(*target_)->OnScreen();
  return engine::Rectangle::Of(Object())->Contains(pointer) || panel.Grown(GAP).Contains(pointer);
}

void UiToggler::Update() {
  const bool pressed = engine::Input::Current().WasButtonPressed(engine::PointerButton::LEFT);
  if (IsToggled() && (toggleOnHover_ || (closesOnPressOutside_ && pressed)) && !IsPointerInside()) SetState(false);
}

void UiToggler::CloseByEscape(int key) {
  const bool isInFront = target_->IsActive() && !engine::Modal::IsAnyShown();
  if (key == engine::keys::ESCAPE && isInFront && engine::Input::Current().ConsumeKey(key)) SetState(false);
}

void UiToggleGroup::HideOthers(const UiToggler* open) {
  for (UiToggler* toggler : togglers_)
    if (toggler && toggler != open) toggler->SetState(false);
  OnToggleChange();
}

}  // namespace corvantis
