// The list that a drop-down opens: over everything else on its canvas, below the drop-down or above it. It closes
// with a choice, with Escape and with a press elsewhere.
#pragma once
#include <string>
#include <vector>

#include "engine/input/input.h"

namespace engine {

class Rectangle;
class ScrollView;
class Toggle;

class OptionList final : public Component, public KeyboardTaker, public PointerPressListener {
 public:
  static constexpr const char* typeName = "OptionList";
  static void Describe(Members<OptionList>& members);

  Event<int> Chosen;
  void Open(const Rectangle& at, const std::vector<std::string>& keysOrTexts, int chosen);
  void Close();  // the keyboard goes back to where it was

  void Created() override;
  void PointerPressed(const PointerEvent& event) override;
  void KeyTyped(int key) override;
  void KeyboardLost() override;

 private:
  void Fill(const std::vector<std::string>& keysOrTexts);
  void Place(const Rectangle& at);
  void Mark(int option);
  void Choose(int option);

  Ref<Rectangle> panel_;
  Ref<ScrollView> view_;
  Ref<Toggle> option_;  // the template, with a Text called "label"
  std::vector<Ref<Toggle>> options_;
  int marked_ = 0;
  Ref<Component> before_;  // had the keyboard
};

}  // namespace engine
