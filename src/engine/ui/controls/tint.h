// Colours the graphic on its object by the state of the control that it belongs to, and fades between them.
// What isn't given looks as without that state.
#pragma once
#include <optional>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "engine/ui/controls/controllook.h"

namespace engine {

class Tint final : public Component, public ControlLook {
 public:
  static constexpr const char* typeName = "Tint";
  static void Describe(Members<Tint>& members);

  // The colour without any state; at first the graphic's own.
  void ControlChanged(const Control& control) override;

 private:
  void Created() override;
  void Enabled() override;
  Color ColorFor(const Control& control) const;
  void ShowBorder(const Control& control) const;

  std::optional<Color> normal_, hovered_, pressed_, disabled_;
  std::optional<Color> chosen_, chosenHovered_, chosenPressed_;  // of toggles
  std::optional<Color> border_, chosenBorder_, hoveredBorder_;   // of a box
  Color shown_;                                                  // or faded to
  Routines::Id fading_ = 0;
};

}  // namespace engine
