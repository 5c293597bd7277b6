#include "ui/toolkit/controls/uicollapse.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/motion.h"
#include "engine/ui/rectangle.h"

namespace corvantis {

void UiCollapse::Describe(engine::Members<UiCollapse>& m) {
  m.Base<Component>()("content", &UiCollapse::content_)("expanded", &UiCollapse::expanded_);
}
REGISTER_TYPE(UiCollapse);

void UiCollapse::SetExpandedImmediately(bool expanded) {
  StopRoutine(sliding_);
  expanded_ = expanded;
  open_ = expanded ? 1 : 0;
  Show();
}

void UiCollapse::Slide(bool expanded, std::function<void()> onEnd) {
  StopRoutine(sliding_);
  expanded_ = expanded;
  if (IsActive())
    sliding_ = StartRoutine(Sliding(std::move(onEnd)));
  else if (onEnd)
    onEnd();
}

engine::Routine UiCollapse::Sliding(std::function<void()> onEnd) {
  const float from = open_, to = expanded_ ? 1 : 0;
  const std::function<void(float)> step = [=, this](float part) { open_ = engine::Lerp(from, to, part); };
  co_await engine::Animate("panel", step);
  if (onEnd) onEnd();
}

void UiCollapse::Show() {
  content_->Object().SetActive(open_ > 0);
  const float height = engine::Round(open_ * content_->Height());
  auto& element = *Object().Get<engine::LayoutElement>();
  element.SetMinimum(engine::Axis::VERTICAL, height);
  element.SetPreferred(engine::Axis::VERTICAL, height);
}

}  // namespace corvantis
