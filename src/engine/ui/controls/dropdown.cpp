#include "engine/ui/controls/dropdown.h"

#include <array>

#include "engine/base/type.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/optionlist.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"

namespace engine {

void DropDown::Describe(Members<DropDown>& m) {
  m.Base<Button>()("options", &DropDown::options_)("value", &DropDown::value_)("label", &DropDown::label_);
}
REGISTER_TYPE(DropDown);

void DropDown::Created() { Show(); }

void DropDown::MembersChanged() {
  Button::MembersChanged();
  Show();
}

void DropDown::SetOptions(std::vector<std::string> keysOrTexts, int value) {
  Close();
  options_ = std::move(keysOrTexts);
  value_ = value;
  Show();
}

void DropDown::SetValue(int value, Tell tell) {
  if (value == value_ || value < 0 || value >= static_cast<int>(options_.size())) return;
  value_ = value;
  Show();
  if (tell == Tell::LISTENERS) Changed(value_);
}

void DropDown::Show() const {
  if (label_) label_->SetKey(static_cast<size_t>(value_) < options_.size() ? options_[value_] : std::string());
}

bool DropDown::IsOpen() const { return list_; }

void DropDown::Open() {
  const Rectangle& place = *Rectangle::Of(Object());
  if (IsOpen() || options_.empty() || !place.GetCanvas()) return;
  SceneObject* built = Layouts::Current().Build("OptionList", &place.GetCanvas()->Object());
  list_ = built ? built->Get<OptionList>() : nullptr;
  if (!list_) return;
  list_->Chosen.Add(this, &DropDown::Choose);
  list_->Open(place, options_, value_);
}

void DropDown::Close() {
  if (list_) list_->Close();
  list_ = nullptr;
}

void DropDown::Disabled() {
  Close();
  Button::Disabled();
}

void DropDown::Choose(int option) {
  list_ = nullptr;
  SetValue(option);
}

void DropDown::WasClicked() {
  Open();
  Button::WasClicked();
}

std::span<const int> DropDown::Keys() const {
  static constexpr std::array KEYS{keys::TAB,   keys::ESCAPE, keys::RETURN, keys::KEYPAD_ENTER,
                                   keys::SPACE, keys::UP,     keys::DOWN};
  return KEYS;
}

void DropDown::KeyTyped(int key) {
  if (key == keys::UP || key == keys::DOWN)
    SetValue(value_ + (key == keys::UP ? -1 : 1));
  else
    Button::KeyTyped(key);
}

}  // namespace engine
