// A button that is on or off: switches, filters, tabs, rows that can be chosen.
#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/tell.h"

namespace engine {

class ToggleGroup;

class Toggle : public Button {
 public:
  static constexpr const char* typeName = "Toggle";
  static void Describe(Members<Toggle>& members);

  Event<bool> Changed;
  bool IsOn() const override { return on_; }
  // Turns the others of its group off.
  void SetOn(bool on, Tell tell = Tell::LISTENERS);

 protected:
  void Created() override;
  void WasClicked() override;

 private:
  bool on_ = false;
  Ref<ToggleGroup> group_;
};

}  // namespace engine
