#include "ui/management/drag/carrydrag.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

constexpr float CARRIED_ALPHA = 0.85f;

// On touch screens, dragging up and down must scroll.
bool IsTouchScreen() {
  return engine::Screen::Current().IsPortrait() ||
         std::ranges::any_of(engine::Input::Current().Touches(), &engine::Input::Touch::isFinger);
}

}  // namespace

void CarryDrag::Describe(engine::Members<CarryDrag>& m) {
  m.Base<Component>()("picture", &CarryDrag::picture_)("isSidewaysOnly", &CarryDrag::isSidewaysOnly_);
}
REGISTER_TYPE(CarryDrag);

bool CarryDrag::Takes(const engine::PointerEvent& event) const {
  return mayDrag && mayDrag() && (IsSideways(event) || !(isSidewaysOnly_ || IsTouchScreen()));
}

void CarryDrag::Begin(const engine::PointerEvent&) {
  draggedObject_ = &engine::World::Current().Copy(picture_->Object(), &picture_->GetCanvas()->Object());
  draggedObject_->name = "draggedObject";
  engine::Rectangle& copy = *engine::Rectangle::Of(*draggedObject_);
  copy.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  copy.SetSize(picture_->Size());
  copy.SetPivot({0.5f, 0.5f});
  auto& group = draggedObject_->Add<engine::CanvasGroup>();
  group.SetCatchesPointer(false);
  group.SetAlpha(CARRIED_ALPHA);
  if (trash) trash->SetActive(true);
}

void CarryDrag::Move(engine::Vector2 position) {
  draggedObject_->SetPosition({position.x, position.y, 0});
  if (!trash) return;
  const bool isOver = engine::Rectangle::Of(*trash)->OnScreen().Contains(engine::Input::Current().MousePosition());
  trash->Get<engine::Box>()->SetColor(StyleColor(isOver ? "critical" : "controlHovered"));
}

void CarryDrag::PointAt(const engine::PointerEvent& event) {
  if (frameOfPlace) Mark(frameOfPlace(event));
}

void CarryDrag::Mark(engine::SceneObject* frame) {
  if (marked_ == frame) return;
  if (marked_) marked_->SetActive(false);
  marked_ = frame && !frame->IsActiveSelf() ? frame : nullptr;  // that of a chosen seat stays as it is
  if (marked_) marked_->SetActive(true);
}

void CarryDrag::PutBack() {
  Mark(nullptr);
  if (draggedObject_) draggedObject_->Destroy();
  if (trash) trash->SetActive(false);
}

void CarryDrag::Drop(const engine::PointerEvent& event) {
  if (trash && event.hit && event.hit->IsPartOf(*trash))
    Trashed();
  else
    Dropped(event);
}

}  // namespace corvantis
