#include "engine/ui/controls/tint.h"

#include <utility>

#include "engine/base/type.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/motion.h"

namespace engine {

void Tint::Describe(Members<Tint>& m) {
  m.Base<Component>()("normal", &Tint::normal_)("hovered", &Tint::hovered_)("pressed", &Tint::pressed_);
  m("disabled", &Tint::disabled_)("chosen", &Tint::chosen_)("chosenHovered", &Tint::chosenHovered_)(
      "chosenPressed", &Tint::chosenPressed_);
  m("border", &Tint::border_)("chosenBorder", &Tint::chosenBorder_)("hoveredBorder", &Tint::hoveredBorder_);
}
REGISTER_TYPE(Tint);

void Tint::Created() {
  const auto* graphic = Object().Get<Graphic>();
  if (graphic && !normal_) normal_ = graphic->GetColor();
  const auto* box = Object().Get<Box>();
  if (box && !border_) border_ = box->BorderColor();
}

void Tint::Enabled() {
  const auto* control = Object().GetInParents<Control>();
  auto* graphic = Object().Get<Graphic>();
  if (!control || !graphic) return;
  ShowBorder(*control);
  graphic->SetColor(shown_ = ColorFor(*control));
}

Color Tint::ColorFor(const Control& control) const {
  const Color normal = control.IsOn() ? chosen_.value_or(*normal_) : *normal_;
  switch (control.State()) {
    case ControlState::DISABLED:
      return disabled_.value_or(normal);
    case ControlState::PRESSED:
      return (control.IsOn() && chosen_ ? chosenPressed_ : pressed_).value_or(normal);
    case ControlState::HOVERED:
      return (control.IsOn() && chosen_ ? chosenHovered_ : hovered_).value_or(normal);
    default:
      return normal;
  }
}

void Tint::ShowBorder(const Control& control) const {
  auto* box = Object().Get<Box>();
  if (!box || !(chosenBorder_ || hoveredBorder_)) return;
  const Color unchosen = control.State() == ControlState::HOVERED ? hoveredBorder_.value_or(*border_) : *border_;
  box->SetBorder(box->BorderWidth(), control.IsOn() ? chosenBorder_.value_or(unchosen) : unchosen);
}

void Tint::ControlChanged(const Control& control) {
  auto* graphic = Object().Get<Graphic>();
  if (!graphic) return;
  ShowBorder(control);
  const Color color = ColorFor(control);
  if (std::exchange(shown_, color) == color) return;
  StopRoutine(fading_);
  fading_ = StartRoutine(Animate(control.State() == ControlState::PRESSED ? "press" : "hover",
                                 [graphic, from = graphic->GetColor(), color](float part) {
                                   graphic->SetColor(part < 1 ? Lerp(from, color, part) : color);
                                 }));
}

}  // namespace engine
