// The frame around the control that has the keyboard. Controls get one when they need it; a layout file gives
// one with another distance.
#pragma once
#include "engine/ui/controls/controllook.h"
#include "engine/ui/graphic.h"

namespace engine {

class FocusFrame final : public Graphic, public ControlLook {
 public:
  static constexpr const char* typeName = "FocusFrame";
  static void Describe(Members<FocusFrame>& members);

  FocusFrame() : Graphic(false) {}

  void ControlChanged(const Control& control) override;
  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  float distance_ = 2;  // from the control's edge outwards
};

}  // namespace engine
