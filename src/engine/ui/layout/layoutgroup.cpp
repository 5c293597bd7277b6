/*
 * Shared arithmetic for layouts that place the children of their object. Placed picks the
 * rectangles that take part, Room and Start measure the space inside the padding, and Put writes
 * one axis of a child's place. A setter tells the object's components only when the value differs
 * from the old one.
 */
#include "engine/ui/layout/layoutgroup.h"

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/rectangle.h"

namespace engine {

void LayoutGroup::Describe(Members<LayoutGroup>& m) {
  m.Base<Component>()("padding", &LayoutGroup::padding_)("horizontal", &LayoutGroup::horizontal_)(
      "vertical", &LayoutGroup::vertical_);
}

void LayoutGroup::SetPadding(const Padding& padding) { Change(padding_, padding); }

void LayoutGroup::Changed() { Object().Tell(&Component::ComponentsChanged); }

std::vector<Rectangle*> LayoutGroup::Placed() const {
  std::vector<Rectangle*> placed;
  placed.reserve(Object().Children().size());
  for (const auto& child : Object().Children()) {
    if (!child->IsActiveSelf()) continue;
    Rectangle* rectangle = Rectangle::Of(*child);
    if (!rectangle) continue;
    const LayoutElement* element = rectangle->GetParts().element;
    if (!element || !element->IgnoresLayout()) placed.push_back(rectangle);
  }
  return placed;
}

// The other axis keeps what an earlier Put drove, so the vertical pass doesn't undo the horizontal
// one. A child that isn't driven yet starts from a zero corner and its own size.
void LayoutGroup::Put(Rectangle& child, Axis axis, float start, float size) {
  Vector2 corner = child.driven_ ? child.corner_ : Vector2(), whole = child.driven_ ? child.drivenSize_ : child.size_;
  (axis == Axis::HORIZONTAL ? corner.x : corner.y) = start;
  (axis == Axis::HORIZONTAL ? whole.x : whole.y) = size;
  child.Drive(corner, whole);
}

// Padding larger than the object leaves 0, never a negative room.
float LayoutGroup::Room(Axis axis) const {
  const Vector2 size = Rectangle::Of(Object())->Size();
  return std::max(0.0f, (axis == Axis::HORIZONTAL ? size.x : size.y) - padding_.Along(axis));
}

// The alignment's number counts halves of the spare room: with 100 of room, 40 needed and a place
// of 1, the children start 30 after the padding; with 2, 60 after it. The enumerators' order
// therefore matters.
float LayoutGroup::Start(Axis axis, float room, float needed) const {
  const auto place = axis == Axis::HORIZONTAL ? static_cast<int>(horizontal_) : static_cast<int>(vertical_);
  return (axis == Axis::HORIZONTAL ? padding_.left : padding_.top) + (room - needed) * static_cast<float>(place) / 2;
}

}  // namespace engine
