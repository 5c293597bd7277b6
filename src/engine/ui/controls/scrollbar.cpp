#include "engine/ui/controls/scrollbar.h"

#include "engine/base/type.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/bar.h"

namespace engine {
namespace {

constexpr float SMALLEST = 0.06f;  // of the track: enough to be caught

}  // namespace

void ScrollBar::Describe(Members<ScrollBar>& m) { m.Base<Control>(); }
REGISTER_TYPE(ScrollBar);

void ScrollBar::Created() {
  view_ = Object().GetInParents<ScrollView>();
  bar_ = Object().Get<Bar>();
  if (bar_ && !bar_->IsVertical()) axis_ = Axis::HORIZONTAL;
}

void ScrollBar::LateUpdate() {
  if (!view_ || !bar_) return;
  const float seen = view_->Seen(axis_);
  size_ = std::max(seen, SMALLEST);
  start_ = view_->Part(axis_) * (1 - size_);
  if (seen >= 1)
    bar_->SetPart(0, 0);
  else if (axis_ == Axis::VERTICAL)
    bar_->SetPart(1 - start_ - size_, 1 - start_);
  else
    bar_->SetPart(start_, start_ + size_);
}

float ScrollBar::PartAt(Vector2 screen) const {
  const float part = bar_->PartAt(screen);
  return axis_ == Axis::VERTICAL ? 1 - part : part;
}

void ScrollBar::PointerPressed(const PointerEvent& event) {
  Control::PointerPressed(event);
  if (!view_ || !bar_) return;
  grip_ = PartAt(event.position) - start_;
  if (grip_ >= 0 && grip_ <= size_) return;
  grip_ = size_ / 2;
  Follow(event);
}

void ScrollBar::Dragged(const PointerEvent& event) { Follow(event); }

void ScrollBar::Follow(const PointerEvent& event) {
  if (view_ && bar_ && size_ < 1) view_->SetPart(axis_, Clamp01((PartAt(event.position) - grip_) / (1 - size_)));
}

}  // namespace engine
