#include "engine/ui/controls/toggle.h"

#include "engine/base/type.h"
#include "engine/ui/controls/togglegroup.h"

namespace engine {

void Toggle::Describe(Members<Toggle>& m) { m.Base<Button>()("on", &Toggle::on_).NotSaved("group", &Toggle::group_); }
REGISTER_TYPE(Toggle);

void Toggle::Created() {
  if (!group_) group_ = Object().GetInParents<ToggleGroup>();
  if (group_) group_->toggles_.push_back(this);
}

void Toggle::SetOn(bool on, Tell tell) {
  if (on_ == on) return;
  on_ = on;
  Refresh(true);
  if (on && group_) group_->TurnOffOthers(*this, tell);
  if (tell == Tell::LISTENERS) Changed(on);
}

void Toggle::WasClicked() {
  if (!on_ || !group_ || group_->AllowsNone()) SetOn(!on_);
  Button::WasClicked();
}

}  // namespace engine
