#include "ui/toolkit/tooltips/tooltiptrigger.h"

#include "engine/ui/graphics/text.h"
#include "ui/toolkit/tooltips/tooltip.h"

namespace corvantis {

void TooltipTrigger::Describe(engine::Members<TooltipTrigger>& m) {
  m.Base<Component>()("tooltip", &TooltipTrigger::tooltip_)("tooltipTitle", &TooltipTrigger::title_);
}
REGISTER_TYPE(TooltipTrigger);

void TooltipTrigger::SetTooltip(std::string keyOrText) {
  tooltip_ = std::move(keyOrText);
  source_ = nullptr;
}

void TooltipTrigger::SetTooltip(TooltipContent content) {
  source_ = [content = std::move(content)] { return content; };
}

TooltipContent TooltipTrigger::Content() const {
  TooltipContent content = source_ ? source_() : TooltipContent{.title = title_, .text = tooltip_};
  if (!blockedBy_.empty()) content.blockedBy = blockedBy_;
  if (content.IsEmpty()) content.text = CutTexts();
  return content;
}

std::string TooltipTrigger::CutTexts() const {
  std::string whole;
  for (const engine::Text* text : Object().GetAllInChildren<engine::Text>())
    if (text->Layout().IsCut()) whole += (whole.empty() ? "" : "\n") + text->GetText();
  return whole;
}

void TooltipTrigger::ShowTooltip(float seconds) { Tooltip::Get().Pin(*this, seconds); }

void TooltipTrigger::HideToolTip() {
  if (Tooltip::instance) Tooltip::instance->Forget(*this);
}

void TooltipTrigger::PointerEntered(const engine::PointerEvent&) { Tooltip::Get().Enter(*this); }

void TooltipTrigger::PointerExited(const engine::PointerEvent&) {
  if (Tooltip::instance) Tooltip::instance->Leave(*this);
  OnPointerExitTooltip();
}

}  // namespace corvantis
