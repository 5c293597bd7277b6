#include "engine/ui/controls/switch.h"

#include <utility>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/motion.h"

namespace engine {
namespace {

constexpr float KNOB_MARGIN = 3;  // around the knob
constexpr float DISABLED_ALPHA = 0.4f;

}  // namespace

void Switch::Describe(Members<Switch>& m) {
  m.Base<Graphic>()("off", &Switch::off_)("knob", &Switch::knob_)("knobOff", &Switch::knobOff_);
}
REGISTER_TYPE(Switch);

void Switch::Enabled() {
  if (const auto* control = Object().GetInParents<Control>()) {
    isOn_ = control->IsOn();
    isDisabled_ = control->State() == ControlState::DISABLED;
  }
  Change(at_, isOn_ ? 1.0f : 0.0f);
}

void Switch::ControlChanged(const Control& control) {
  Change(isDisabled_, control.State() == ControlState::DISABLED);
  if (std::exchange(isOn_, control.IsOn()) == control.IsOn()) return;
  StopRoutine(sliding_);
  const float to = isOn_ ? 1 : 0;
  sliding_ = StartRoutine(Animate("hover", [this, from = at_, to](float part) { Change(at_, Lerp(from, to, part)); }));
}

void Switch::Draw(DrawList& list, const DrawPlace& place) const {
  const float alpha = isDisabled_ ? DISABLED_ALPHA : 1;
  auto tint = [&](const Color& color) { return place.Tint(color.WithAlpha(color.a * alpha)); };
  const Rect& rect = place.rect;
  const float size = rect.height - 2 * KNOB_MARGIN;
  list.Box({.rect = rect, .radius = rect.height / 2, .fill = tint(Lerp(off_, GetColor(), at_))});
  list.Box({.rect = {rect.x + KNOB_MARGIN + at_ * (rect.width - rect.height), rect.y + KNOB_MARGIN, size, size},
            .radius = size / 2,
            .fill = tint(Lerp(knobOff_, knob_, at_))});
}

}  // namespace engine
