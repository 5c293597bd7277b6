#include "ui/toolkit/controls/deletelabel.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/motion.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/scrollview.h"

namespace corvantis {

void DeleteLabel::Describe(engine::Members<DeleteLabel>& m) {
  m.Base<Component>()("moving", &DeleteLabel::moving_)("trash", &DeleteLabel::trash_);
}
REGISTER_TYPE(DeleteLabel);

void DeleteLabel::DragBegan(const engine::PointerEvent& event) {
  StopRoutines();
  Shift(0);
  const engine::Vector2 way = event.position - event.pressPosition;
  scrolled_ = std::abs(way.y) > std::abs(way.x) ? Object().GetInParents<engine::ScrollView>() : nullptr;
  if (scrolled_) scrolled_->DragBegan(event);
}

void DeleteLabel::Dragged(const engine::PointerEvent& event) {
  if (scrolled_) return scrolled_->Dragged(event);
  const engine::Rectangle& row = *engine::Rectangle::Of(Object());
  Shift(std::clamp(row.FromScreen(event.position).x - row.FromScreen(event.pressPosition).x, -trash_->Width(), 0.0f));
}

void DeleteLabel::DragEnded(const engine::PointerEvent& event) {
  if (scrolled_) return scrolled_->DragEnded(event);
  const bool isUncovered = shift_ <= -trash_->Width();
  StartRoutine(engine::Animate("panel", [this, from = shift_](float part) { Shift(from * (1 - part)); }));
  if (isUncovered) Deleted();
}

void DeleteLabel::Shift(float shift) {
  moving_->SetPosition(moving_->Position() + engine::Vector2{shift - shift_, 0});
  shift_ = shift;
  trash_->Object().SetActive(shift < 0);
}

}  // namespace corvantis
