// Something to click, or to reach with Tab and press with Return or Space.
#pragma once
#include "engine/ui/controls/control.h"

namespace engine {

class Button : public Control, public PointerClickListener {
 public:
  static constexpr const char* typeName = "Button";
  static void Describe(Members<Button>& members);

  Event<> Clicked;
  // What a click does; nothing while the button isn't interactable.
  void Click();

  void PointerClicked(const PointerEvent& event) override;
  std::span<const int> Keys() const override;
  void KeyTyped(int key) override;

 protected:
  virtual void WasClicked() { Clicked(); }
};

}  // namespace engine
