// Shows a key; after a click it waits for another one. Escape keeps the old.
#pragma once
#include "engine/ui/controls/button.h"

namespace engine {
class Text;
}

namespace corvantis {

class ControlsButton final : public engine::Button {
 public:
  static constexpr const char* typeName = "ControlsButton";
  static void Describe(engine::Members<ControlsButton>& members);

  engine::Event<int> KeyChosen;

  void SetKey(int key);

  std::span<const int> Keys() const override { return setting_ ? std::span<const int>() : Button::Keys(); }
  void KeyTyped(int key) override;
  void KeyboardLost() override;

 private:
  void WasClicked() override;

  int currentButton_ = 0;
  bool setting_ = false;
  engine::Ref<engine::Text> keyName_;
};

}  // namespace corvantis
