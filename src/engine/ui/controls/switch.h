// The look of a toggle that is a small switch: its knob slides from left to right.
#pragma once
#include "engine/ui/controls/controllook.h"
#include "engine/ui/graphic.h"

namespace engine {

// Its own colour is the track's while the toggle is on.
class Switch final : public Graphic, public ControlLook {
 public:
  static constexpr const char* typeName = "Switch";
  static void Describe(Members<Switch>& members);

  void ControlChanged(const Control& control) override;
  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  void Enabled() override;

  Color off_, knob_, knobOff_;
  bool isOn_ = false, isDisabled_ = false;
  float at_ = 0;  // 1: on
  Routines::Id sliding_ = 0;
};

}  // namespace engine
