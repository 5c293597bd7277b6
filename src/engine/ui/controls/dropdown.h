// A button that shows the chosen one of some options, and opens the list of them.
#pragma once
#include <string>
#include <vector>

#include "engine/ui/controls/button.h"
#include "engine/ui/tell.h"

namespace engine {

class OptionList;
class Text;

class DropDown : public Button {
 public:
  static constexpr const char* typeName = "DropDown";
  static void Describe(Members<DropDown>& members);

  Event<int> Changed;
  int Value() const { return value_; }  // the index of the chosen option
  void SetValue(int value, Tell tell = Tell::LISTENERS);
  const std::vector<std::string>& Options() const { return options_; }
  void SetOptions(std::vector<std::string> keysOrTexts, int value = 0);

  bool IsOpen() const;
  void Open();
  void Close();

  std::span<const int> Keys() const override;
  void KeyTyped(int key) override;

 protected:
  void Created() override;
  void Disabled() override;
  void MembersChanged() override;
  void WasClicked() override;

 private:
  void Choose(int option);
  void Show() const;

  std::vector<std::string> options_;
  int value_ = 0;
  Ref<Text> label_;
  Ref<OptionList> list_;
};

}  // namespace engine
