// Base of what the player operates: buttons, toggles, sliders, fields. It follows the pointer and the keyboard;
// how that looks is up to the ControlLooks on its object and below.
#pragma once
#include "engine/base/enumerators.h"
#include "engine/input/input.h"
#include "engine/ui/canvasgroup.h"

namespace engine {

enum class ControlState : uint8_t { NORMAL, HOVERED, PRESSED, DISABLED };
ENUMERATORS(ControlState, NORMAL, HOVERED, PRESSED, DISABLED)

class Control : public Component,
                public PointerEnterListener,
                public PointerPressListener,
                public CanvasGroupListener,
                public KeyboardTaker {
 public:
  static constexpr const char* typeName = "Control";
  static void Describe(Members<Control>& members);

  ControlState State() const { return state_; }
  virtual bool IsOn() const { return false; }
  bool HasKeyboard() const { return hasKeyboard_; }

  // Its own switch and that of the groups around it.
  bool IsInteractable() const;
  void SetInteractable(bool interactable);

  bool IsTabStop() const { return tabStop_; }  // whether Tab reaches it

  // The press has become something else, such as scrolling.
  void ForgetPress();

  void PointerEntered(const PointerEvent& event) override;
  void PointerExited(const PointerEvent& event) override;
  void PointerPressed(const PointerEvent& event) override;
  void PointerReleased(const PointerEvent& event) override;
  void InteractableChanged() override { Refresh(); }

  // Tab and Escape; those who take more keys hand on what they don't use.
  std::span<const int> Keys() const override;
  void KeyTyped(int key) override;
  void KeyboardGained() override;
  void KeyboardLost() override;

 protected:
  void Enabled() override;
  void Disabled() override;
  void MembersChanged() override { Refresh(true); }
  // Finds the state anew; call it when something else that the looks show has changed.
  void Refresh(bool alsoWithoutChange = false);
  virtual void StateChanged() {}

 private:
  ControlState FindState() const;
  void LowerContent();

  bool interactable_ = true, tabStop_ = true;
  bool hovered_ = false, pressed_ = false, hasKeyboard_ = false, lowered_ = false;
  ControlState state_ = ControlState::NORMAL;
};

}  // namespace engine
