// A list of settings, a row each: <include layout="SettingRows">. A control is named after the last word of its key,
// and writes into the variable that it was given, which must outlive it.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class DropDown;
class TextField;
}  // namespace engine

namespace corvantis {

class SettingRows final : public engine::Component {
 public:
  static constexpr const char* typeName = "SettingRows";
  static void Describe(engine::Members<SettingRows>& members);

  struct Option {
    std::string text;  // or a key
    int value;
  };

  engine::Event<const void*> Changed;  // which variable

  void Clear();
  void Heading(const std::string& key);
  void Switch(const std::string& key, bool& value);
  void Slider(const std::string& key, float& value, float min, float max);
  // A value that is none of the options shows as the last.
  engine::DropDown& Choice(const std::string& key, int& value, std::vector<Option> options);
  engine::TextField& Field(const std::string& key, std::string& value);
  void Key(const std::string& key, int& code);
  // After variables were changed from outside.
  void Refresh() const;

 private:
  engine::SceneObject& AddRow(const char* kind, const std::string& key);
  template <class Control>
  Control& AddControl(const char* kind, const std::string& key);
  template <class Value>
  void Set(Value& variable, Value value);
  void Show(std::function<void()> show);

  std::vector<engine::Ref<engine::SceneObject>> rows_;
  std::vector<std::function<void()>> shows_;
};

}  // namespace corvantis
