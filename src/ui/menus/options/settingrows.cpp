#include "ui/menus/options/settingrows.h"

#include <algorithm>

#include "core/text/localformat.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/text.h"
#include "ui/menus/options/controlsbutton.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

using engine::Tell;

void SettingRows::Describe(engine::Members<SettingRows>& m) { m.Base<Component>(); }
REGISTER_TYPE(SettingRows);

void SettingRows::Clear() {
  shows_.clear();
  for (const auto& row : std::exchange(rows_, {})) {
    row->SetActive(false);
    row->Destroy();
  }
}

engine::SceneObject& SettingRows::AddRow(const char* kind, const std::string& key) {
  const engine::SceneObject& original = Part(Object(), kind);
  engine::SceneObject& row = engine::World::Current().Copy(original, original.Parent());
  row.name = "row";
  auto& caption = Part<engine::Text>(row, "caption");
  caption.SetKey(key);
  if (caption.GetText().empty()) caption.SetText(key);  // a mod's story may have no title
  row.SetActive(true);
  return *rows_.emplace_back(&row);
}

template <class Control>
Control& SettingRows::AddControl(const char* kind, const std::string& key) {
  Control& control = Part<Control>(AddRow(kind, key), "control");
  control.Object().name = key.substr(key.rfind('.') + 1);
  return control;
}

template <class Value>
void SettingRows::Set(Value& variable, Value value) {
  variable = std::move(value);
  Changed(&variable);
}

void SettingRows::Show(std::function<void()> show) { shows_.emplace_back(std::move(show))(); }

void SettingRows::Refresh() const {
  for (const auto& show : shows_) show();
}

void SettingRows::Heading(const std::string& key) { AddRow("headingRow", key); }

void SettingRows::Switch(const std::string& key, bool& value) {
  auto& toggle = AddControl<engine::Toggle>("switchRow", key);
  toggle.Changed.Add(this, [this, &value](bool on) { Set(value, on); });
  Show([&] { toggle.SetOn(value, Tell::NOBODY); });
}

void SettingRows::Slider(const std::string& key, float& value, float min, float max) {
  auto& slider = AddControl<engine::Slider>("sliderRow", key);
  auto& amount = Part<engine::Text>(*slider.Object().Parent(), "amount");
  const auto showAmount = [&amount, &value, max] { amount.SetText(PercentText(engine::Round(value / max * 100))); };
  slider.SetRange(min, max, Tell::NOBODY);
  slider.Changed.Add(this, [this, &value, showAmount](float moved) {
    Set(value, moved);
    showAmount();
  });
  Show([&slider, &value, showAmount] {
    slider.SetValue(value, Tell::NOBODY);
    showAmount();
  });
}

engine::DropDown& SettingRows::Choice(const std::string& key, int& value, std::vector<Option> options) {
  auto& list = AddControl<engine::DropDown>("choiceRow", key);
  std::vector<std::string> texts;
  for (const Option& option : options) texts.push_back(option.text);
  list.SetOptions(std::move(texts));
  list.Changed.Add(this, [this, &value, options](int index) { Set(value, options.at(index).value); });
  Show([&list, &value, options] {
    const auto index = std::ranges::find(options, value, &Option::value) - options.begin();
    list.SetValue(static_cast<int>(std::min(index, std::ssize(options) - 1)), Tell::NOBODY);
  });
  return list;
}

engine::TextField& SettingRows::Field(const std::string& key, std::string& value) {
  auto& field = AddControl<engine::TextField>("fieldRow", key);
  field.Changed.Add(this, [this, &value](const std::string& text) { Set(value, text); });
  Show([&] { field.SetText(value, Tell::NOBODY); });
  return field;
}

void SettingRows::Key(const std::string& key, int& code) {
  auto& button = AddControl<ControlsButton>("keyRow", key);
  button.KeyChosen.Add(this, [this, &code](int chosen) { Set(code, chosen); });
  Show([&] { button.SetKey(code); });
}

}  // namespace corvantis
