#include "ui/management/drag/draggable.h"

#include <cmath>
#include <utility>

#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/control.h"
#include "ui/toolkit/controls/holdablebutton.h"
#include "ui/toolkit/swipemanager.h"
#include "ui/toolkit/tooltips/tooltip.h"

namespace corvantis {

bool Draggable::IsSideways(const engine::PointerEvent& event) {
  const engine::Vector2 way = event.position - event.pressPosition;
  return std::abs(way.x) > std::abs(way.y);
}

engine::DragListener* Draggable::Outer() const { return Object().Parent()->GetInParents<engine::DragListener>(); }

void Draggable::DragBegan(const engine::PointerEvent& event) {
  isHandedOn_ = false;
  if (event.button != engine::PointerButton::LEFT) return;
  if (const auto* held = event.pressed ? event.pressed->Get<HoldableButton>() : nullptr; held && held->IsFilling())
    return;
  if (!Config::instance().playerConfig.isDragAndDropEnable || !Takes(event)) {
    if ((isHandedOn_ = Outer())) Outer()->DragBegan(event);
    return;
  }
  isDragging_ = true;
  if (auto* control = event.pressed ? event.pressed->Get<engine::Control>() : nullptr) control->ForgetPress();
  Tooltip::DisableTooltips();
  SwipeManager::BlockNextSwipe();
  Begin(event);
  Move(event.position);
}

void Draggable::Dragged(const engine::PointerEvent& event) {
  if (isHandedOn_) Outer()->Dragged(event);
  if (!isDragging_) return;
  Move(event.position);
  PointAt(event);
}

void Draggable::DragEnded(const engine::PointerEvent& event) {
  if (std::exchange(isHandedOn_, false)) Outer()->DragEnded(event);
  if (Stop() && !engine::Input::Current().WasMouseLost()) Drop(event);
}

bool Draggable::Stop() {
  if (!std::exchange(isDragging_, false)) return false;
  if (Tooltip::instance) Tooltip::EnableTooltips();
  PutBack();
  return true;
}

}  // namespace corvantis
