// Gives an element, or an object of the map with a collider, a tooltip:
//   <Button style="iconButton" TooltipTrigger.tooltip="text.descriptions.Options">
//   trigger_->SetSource([this] { return TooltipContent{.title = Element()->name, .skills = …}; });
// One that has nothing to say shows the whole of the texts below it that are cut off.
#pragma once
#include <functional>
#include <string>

#include "engine/input/pointer.h"
#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace corvantis {

class TooltipTrigger final : public engine::Component, public engine::PointerEnterListener {
 public:
  static constexpr const char* typeName = "TooltipTrigger";
  static void Describe(engine::Members<TooltipTrigger>& members);

  void SetTooltip(std::string keyOrText);
  void SetTooltip(TooltipContent content);
  // Asked only while the tooltip is shown, a few times a second.
  void SetSource(std::function<TooltipContent()> source) { source_ = std::move(source); }
  // Why the control can't be used; it is added to whatever else is said.
  void SetBlockedBy(std::string keyOrText) { blockedBy_ = std::move(keyOrText); }
  TooltipContent Content() const;

  // Beside the element and without waiting, until it is hidden or so many seconds have passed: for taps.
  void ShowTooltip(float seconds = 3);
  void HideToolTip();

  bool blockMouseInput = false;  // pointing at it shows nothing
  engine::Event<> OnPointerExitTooltip;

  void PointerEntered(const engine::PointerEvent& event) override;
  void PointerExited(const engine::PointerEvent& event) override;

 private:
  void Disabled() override { HideToolTip(); }
  std::string CutTexts() const;

  std::string title_, tooltip_, blockedBy_;
  std::function<TooltipContent()> source_;
};

}  // namespace corvantis
