#include "engine/ui/controls/scrollview.h"

#include <utility>

#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

constexpr float NOTCH = 80;        // the wheel's, in canvas pixels
constexpr float SLOWING = 0.135f;  // of its speed, the part that is left a second after the finger went
constexpr float SLOWEST = 10;      // pixels a second
constexpr float MARGIN = 8;        // around an element that is to be seen

Vector2 Clamp(Vector2 offset, Vector2 room) {
  return {std::clamp(offset.x, 0.0f, room.x), std::clamp(offset.y, 0.0f, room.y)};
}

// How far to scroll along one axis for a piece to lie inside the window.
float Missing(float start, float end, float window) {
  if (start < MARGIN || end - start > window) return start - MARGIN;
  return std::max(0.0f, end + MARGIN - window);
}

}  // namespace

void ScrollView::Describe(Members<ScrollView>& m) {
  m.Base<Component>()("content", &ScrollView::content_)("fitsContent", &ScrollView::fitsContent_);
}
REGISTER_TYPE(ScrollView);

LayoutSizes ScrollView::Measure(Axis axis, float) const {
  return {.preferred = axis == Axis::VERTICAL ? fittedHeight_ : 0};
}

const Rectangle& ScrollView::Window() const { return *content_->Parent(); }

Vector2 ScrollView::Room() const {
  const Vector2 beyond = content_->Size() - Window().Size();
  return {std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)};
}

Vector2 ScrollView::Offset() const {
  if (!content_) return {};
  const Rect place = content_->InParent();
  return {-place.x, place.Top() - Window().Height()};
}

void ScrollView::SetOffset(Vector2 offset) {
  if (!content_) return;
  Vector2 by = Clamp(offset, Room()) - Offset();
  const bool hangsOnBothSides = content_->AnchorMin().x != content_->AnchorMax().x;
  if (hangsOnBothSides && Room().x == 0) by.x = 0;  // it keeps its margins
  if (by != Vector2()) content_->SetPosition(content_->Position() + Vector2{-by.x, by.y});
}

float ScrollView::Part(Axis axis) const {
  if (!content_) return 0;
  const Vector2 offset = Offset(), room = Room();
  return axis == Axis::HORIZONTAL ? InverseLerp(0, room.x, offset.x) : InverseLerp(0, room.y, offset.y);
}

void ScrollView::SetPart(Axis axis, float part) {
  if (!content_) return;
  Vector2 offset = Offset();
  (axis == Axis::HORIZONTAL ? offset.x : offset.y) = part * (axis == Axis::HORIZONTAL ? Room().x : Room().y);
  SetOffset(offset);
}

float ScrollView::Seen(Axis axis) const {
  if (!content_) return 1;
  const Vector2 whole = content_->Size(), seen = Window().Size();
  const float part = axis == Axis::HORIZONTAL ? seen.x / whole.x : seen.y / whole.y;
  return part < 1 ? part : 1;
}

void ScrollView::Show(const Rectangle& element) {
  if (!content_ || !element.Object().IsPartOf(content_->Object())) return;
  const Rectangle& window = Window();
  const Rect place = element.OnScreen();
  const Vector2 from = window.FromCorner(place.Min());
  const Vector2 to = window.FromCorner(place.Max());
  SetOffset(Offset() + Vector2{Missing(from.x, to.x, window.Width()),
                               Missing(window.Height() - to.y, window.Height() - from.y, window.Height())});
}

void ScrollView::Reveal(SceneObject& element) {
  auto* view = element.GetInParents<ScrollView>();
  if (!view) return;
  Canvas::LayOutAll();
  view->Show(*Rectangle::Of(element));
}

void ScrollView::DragBegan(const PointerEvent& event) {
  dragging_ = true;
  speed_ = moved_ = {};
  // What was pressed inside isn't meant any more.
  if (event.pressed)
    if (auto* control = event.pressed->Get<Control>()) control->ForgetPress();
}

void ScrollView::Dragged(const PointerEvent& event) {
  if (!content_) return;
  const Rectangle& window = Window();
  const Vector2 by = window.FromScreen(event.position) - window.FromScreen(event.position - event.delta);
  const Vector2 before = Offset();
  SetOffset(before + Vector2{-by.x, by.y});
  moved_ += Offset() - before;
}

void ScrollView::DragEnded(const PointerEvent&) { dragging_ = false; }

void ScrollView::Scrolled(const PointerEvent& event) {
  if (!content_) return;
  speed_ = {};
  Vector2 by{event.scroll.x * NOTCH, -event.scroll.y * NOTCH};
  if (Room().y == 0 || Input::Current().IsShiftHeld()) by = {by.x + by.y, 0};
  SetOffset(Offset() + by);
}

void ScrollView::Update() {
  if (fitsContent_ && content_ && std::exchange(fittedHeight_, content_->Height()) != content_->Height())
    Rectangle::Of(Object())->SizesChanged();
  if (!content_) return;
  const float seconds = TheClock().FrameTime();
  if (dragging_) {
    if (seconds > 0) speed_ = Lerp(speed_, std::exchange(moved_, {}) / seconds, 10 * seconds);
  } else {
    speed_ *= std::pow(SLOWING, seconds);
    if (speed_.Length() < SLOWEST) speed_ = {};
  }
  if (speed_ != Vector2()) Input::Current().sight.Act();  // the player sees where it glides
  // Content that has become smaller comes back into the view.
  SetOffset(dragging_ ? Offset() : Offset() + speed_ * seconds);
}

void ScrollView::Disabled() {
  dragging_ = false;
  speed_ = {};
}

}  // namespace engine
