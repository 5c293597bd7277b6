#include "engine/ui/controls/slider.h"

#include <array>

#include "engine/base/type.h"
#include "engine/ui/graphics/bar.h"

namespace engine {

void Slider::Describe(Members<Slider>& m) {
  m.Base<Control>()("value", &Slider::value_)("min", &Slider::min_)("max", &Slider::max_)("step", &Slider::step_);
  m("wholeNumbers", &Slider::wholeNumbers_);
}
REGISTER_TYPE(Slider);

void Slider::Enabled() {
  Control::Enabled();
  SetValue(value_, Tell::NOBODY);
  Show();
}

void Slider::MembersChanged() {
  Control::MembersChanged();
  Show();
}

void Slider::SetValue(float value, Tell tell) {
  value = std::clamp(wholeNumbers_ ? Round(value) : value, min_, std::max(min_, max_));
  if (value_ == value) return;
  value_ = value;
  Show();
  if (tell == Tell::LISTENERS) Changed(value_);
}

void Slider::SetRange(float min, float max, Tell tell) {
  min_ = min, max_ = max;
  SetValue(value_, tell);
  Show();
}

void Slider::Show() const {
  if (auto* bar = Object().Get<Bar>()) bar->SetFilled(InverseLerp(min_, max_, value_));
}

void Slider::PointerPressed(const PointerEvent& event) {
  Control::PointerPressed(event);
  Follow(event);
}

void Slider::Dragged(const PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  const auto* bar = Object().Get<Bar>();
  if (bar && event.button == PointerButton::LEFT && IsInteractable())
    SetValue(Lerp(min_, max_, bar->PartAt(event.position)));
}

std::span<const int> Slider::Keys() const {
  static constexpr std::array KEYS{keys::TAB, keys::ESCAPE, keys::LEFT, keys::RIGHT,
                                   keys::UP,  keys::DOWN,   keys::HOME, keys::END};
  return KEYS;
}

void Slider::KeyTyped(int key) {
  const float step = step_ > 0 ? step_ : wholeNumbers_ ? 1 : (max_ - min_) / 20;
  switch (key) {
    case keys::LEFT:
    case keys::DOWN:
      return SetValue(value_ - step);
    case keys::RIGHT:
    case keys::UP:
      return SetValue(value_ + step);
    case keys::HOME:
      return SetValue(min_);
    case keys::END:
      return SetValue(max_);
    default:
      return Control::KeyTyped(key);
  }
}

}  // namespace engine
