/*
 * Works out where an interface element stands and how large it is, either from anchors in its
 * parent or from the place a layout group drives it to. Both ways meet in Place, which moves the
 * object and, when the size changes, has Resized place the children in turn. Measure says how much
 * room is needed and keeps the answer until SizesChanged or Resized clears it. SizesChanged climbs
 * out of nested groups and queues the element it ends at with LayoutPass. Moved, ChildrenChanged
 * and ComponentsChanged bring changes of the scene back into this state.
 */
#include "engine/ui/rectangle.h"

#include <typeinfo>

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/layout/layoutgroup.h"
#include "engine/ui/layout/layoutpass.h"
#include "engine/ui/mask.h"

namespace engine {
namespace {

float& Along(Vector2& vector, Axis axis) { return axis == Axis::HORIZONTAL ? vector.x : vector.y; }
float Along(const Vector2& vector, Axis axis) { return axis == Axis::HORIZONTAL ? vector.x : vector.y; }

}  // namespace

void Rectangle::Describe(Members<Rectangle>& m) {
  m.Base<Component>()("anchorMin", &Rectangle::anchorMin_)("anchorMax", &Rectangle::anchorMax_)(
      "pivot", &Rectangle::pivot_)("position", &Rectangle::position_)("sizeDelta", &Rectangle::sizeDelta_)(
      "fitWidth", &Rectangle::fitWidth_)("fitHeight", &Rectangle::fitHeight_);
}
REGISTER_TYPE(Rectangle);

Rectangle* Rectangle::Of(const SceneObject& object) {
  for (const auto& component : object.Components())
    // Comparing addresses is enough in one program, and the names of types are long.
    if (const Component& one = *component; &typeid(one) == &typeid(Rectangle))
      return static_cast<Rectangle*>(component.get());
  return nullptr;
}

Rectangle& Rectangle::For(SceneObject& object) {
  Rectangle* found = Of(object);
  return found ? *found : object.Add<Rectangle>();
}

Rectangle* Rectangle::Parent() const {
  const SceneObject* parent = Object().Parent();
  return parent ? Of(*parent) : nullptr;
}

Rect Rectangle::Surroundings() const {
  const Rectangle* parent = Parent();
  return parent ? parent->Local() : Rect{};
}

Vector2 Rectangle::Reference() const {
  const Rect around = Surroundings();
  // The pivot also picks the point between the anchors. In a parent 200 wide whose own pivot is
  // 0.5, anchors 0 and 1 with pivot 0.5 give -100 + 200 * 0.5 = 0.
  return around.Min() + around.Size() * (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_);
}

Vector2 Rectangle::Position() const {
  if (!driven_) return position_;
  // The corner counts down from the parent's top, the result counts up. Corner (10, 20), size
  // (100, 40) and a central pivot give (60, -40).
  return {corner_.x + pivot_.x * size_.x, -corner_.y - (1 - pivot_.y) * size_.y};
}

Vector2 Rectangle::SizeDelta() const { return driven_ ? size_ : sizeDelta_; }
Vector2 Rectangle::OffsetMin() const { return Position() - SizeDelta() * pivot_; }

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
  // Outside a group this ends the driven state, so the anchors count again. Inside one the element
  // stays driven and the anchors are only remembered.
  driven_ &= IsInGroup();
  anchorMin_ = min, anchorMax_ = max;
  Place();
  SizesChanged();
}

void Rectangle::SetPivot(Vector2 pivot) {
  // Reference shifts with the pivot by its share of the anchor distance, so only the share of the
  // size delta has to be made up here.
  position_ += (pivot - pivot_) * sizeDelta_;
  pivot_ = pivot;
  Place();
  // What is below counts from the pivot.
  for (const auto& child : Object().Children())
    if (Rectangle* below = Of(*child)) below->Place();
}

void Rectangle::SetPosition(Vector2 position) {
  if (driven_) {
    const Vector2 by = position - Position();
    corner_ += {by.x, -by.y};
  } else {
    position_ = position;
  }
  Place();
}

void Rectangle::SetSizeDelta(Vector2 sizeDelta) {
  // Left behind by a group, the element is sized by drivenSize_. Within a group only sizeDelta_
  // changes, as the size it asks for, and the group goes on deciding the real one.
  if (driven_ && !IsInGroup())
    drivenSize_ = sizeDelta;
  else if (sizeDelta_ == sizeDelta)
    return;
  sizeDelta_ = sizeDelta;
  Place();
  SizesChanged();
}

void Rectangle::SetOffsets(Vector2 min, Vector2 max) {
  driven_ &= IsInGroup();
  position_ = min + (max - min) * pivot_;
  SetSizeDelta(max - min);
  // SetSizeDelta returns early when the size is the same, and the new position would then not be
  // applied.
  Place();
}

void Rectangle::SetSize(Vector2 size) {
  SetSize(Axis::HORIZONTAL, size.x);
  SetSize(Axis::VERTICAL, size.y);
}

void Rectangle::SetSize(Axis axis, float size) {
  (axis == Axis::HORIZONTAL ? fitWidth_ : fitHeight_) = Fit::NONE;
  Vector2 delta = sizeDelta_;
  // In a group the anchors are drawn together on this axis, because HasOwnSize accepts a size only
  // where they coincide.
  if (IsInGroup())
    Along(anchorMax_, axis) = Along(anchorMin_, axis);
  else if (driven_)
    delta = drivenSize_;
  // The delta is what the anchors don't cover already: 150 wanted between anchors 0 and 1 of a
  // parent 200 wide gives -50. For a driven element both anchors are the same, so the delta is the
  // size itself.
  Along(delta, axis) = size - Along(AnchorMax() - AnchorMin(), axis) * Along(Surroundings().Size(), axis);
  SetSizeDelta(delta);
}

void Rectangle::SetFit(Fit horizontal, Fit vertical) {
  fitWidth_ = horizontal, fitHeight_ = vertical;
  SizesChanged();
}

Rect Rectangle::InParent() const {
  const Vector2 corner = at_ - pivot_ * size_ - Surroundings().Min();
  return {corner.x, corner.y, size_.x, size_.y};
}

Rect Rectangle::OnScreen() const { return BoundingBox(Object().ToWorld(), Local()); }
Vector2 Rectangle::FromScreen(Vector2 position) const {
  return Vector2(Object().ToWorld().Inverse().TransformPoint(Vector3(position)));
}
bool Rectangle::Contains(Vector2 position) const { return Local().Contains(FromScreen(position)); }

bool Rectangle::HasOwnSize(Axis axis) const {
  const Fit fit = axis == Axis::HORIZONTAL ? fitWidth_ : fitHeight_;
  return fit == Fit::NONE && Along(anchorMin_, axis) == Along(anchorMax_, axis) && Along(sizeDelta_, axis) > 0;
}

bool Rectangle::AsksForSize(Axis axis) const {
  const LayoutElement* element = GetParts().element;
  return HasOwnSize(axis) || (element && element->Preferred(axis) >= 0);
}

LayoutSizes Rectangle::Measure(Axis axis) const {
  const auto index = static_cast<size_t>(axis);
  LayoutSizes& sizes = sizes_[index];
  // The height is measured for the present width, so a cached height holds only until the width
  // changes. Resized clears it then.
  if (measured_[index]) return sizes;
  measured_[index] = true;
  sizes = {};
  const Parts& parts = GetParts();
  if (HasOwnSize(axis)) {
    sizes.minimum = sizes.preferred = Along(sizeDelta_, axis);
  } else {
    for (const Measured* content : parts.measured) {
      const LayoutSizes needed = content->Measure(axis, size_.x);
      // Contents share the same room, so the largest need counts, not the sum.
      sizes = {std::max(sizes.minimum, needed.minimum), std::max(sizes.preferred, needed.preferred),
               std::max(sizes.flexible, needed.flexible)};
    }
  }
  // The layout element comes after the content so that it can override it, and the preferred size
  // is raised to the minimum last, whatever it set.
  if (parts.element) parts.element->Apply(axis, sizes);
  sizes.preferred = std::max(sizes.minimum, sizes.preferred);
  return sizes;
}

void Rectangle::FitContent(Axis axis) {
  const Fit fit = axis == Axis::HORIZONTAL ? fitWidth_ : fitHeight_;
  if (fit == Fit::NONE || driven_) return;
  const LayoutSizes sizes = Measure(axis);
  // Place adds the anchors' share of the parent again, so it is taken off here. Content of 120
  // between anchors 0 and 0.5 of a parent 200 wide gives a delta of 20.
  Along(sizeDelta_, axis) = (fit == Fit::MINIMUM ? sizes.minimum : sizes.preferred) -
                            Along(anchorMax_ - anchorMin_, axis) * Along(Surroundings().Size(), axis);
  Place();
}

void Rectangle::LayOut() {
  LayoutPass::Run();
  // SizesChanged and Resized queue active elements only, so an inactive one is laid out directly.
  if (!IsActive()) LayoutPass::LayOut(*this);
}

void Rectangle::SizesChanged() {
  Rectangle* at = this;
  measured_[0] = measured_[1] = false;
  // A changed size can move everything in the groups around it, so each ancestor reached loses its
  // measurements and its arrangement. For a label in a row in a column, the column is the one
  // queued.
  while (at->IsInGroup()) {
    at = at->Parent();
    at->measured_[0] = at->measured_[1] = at->arranged_[0] = at->arranged_[1] = false;
  }
  if (at->IsActive() && (at->GetParts().group || at->fitWidth_ != Fit::NONE || at->fitHeight_ != Fit::NONE))
    LayoutPass::Add(*at);
}

void Rectangle::Enabled() {
  SizesChanged();
  if (canvas_) canvas_->PlacesChanged();
}

void Rectangle::Disabled() {
  SizesChanged();
  if (canvas_) canvas_->PlacesChanged();
}

void Rectangle::Moved() {
  // Place moves the object itself; without this check its own move would be read back as one from
  // outside.
  if (placing_) return;
  const SceneObject* parent = Object().Parent();
  if (under_ != parent) {
    under_ = parent;
    const Rectangle* around = Parent();
    Join(around ? around->canvas_ : nullptr);
    SizesChanged();
  }
  const Vector2 at(Object().LocalPosition());
  // The object was moved from outside, so the inverse of Place turns its position into corner_ or
  // position_. With the parent's top at 100, a central pivot and height 20, a y of 70 gives a
  // corner y of 20. Without this, the Place below would undo the move.
  if (at != at_) {
    const Rect around = Surroundings();
    if (driven_)
      corner_ = {at.x - around.x - pivot_.x * size_.x, around.Top() - at.y - (1 - pivot_.y) * size_.y};
    else
      position_ = at - Reference();
  }
  Place();
  if (canvas_) canvas_->PlacesChanged();
}

void Rectangle::ChildrenChanged() {
  if (canvas_) canvas_->PlacesChanged();
  if (!GetParts().group) return;
  arranged_[0] = arranged_[1] = false;
  SizesChanged();
}

void Rectangle::ComponentsChanged() {
  partsKnown_ = false;
  arranged_[0] = arranged_[1] = false;
  if (placed_ && under_ == Object().Parent()) {
    SizesChanged();
    if (canvas_) canvas_->PlacesChanged();
  } else {
    placed_ = true;
    // Taking over the present position keeps Moved from seeing a move here, so that the anchors
    // decide the first place.
    at_ = Vector2(Object().LocalPosition());
    Moved();
  }
}

void Rectangle::Join(Canvas* canvas) {
  if (canvas_ == canvas) return;
  if (canvas_) canvas_->PlacesChanged();
  canvas_ = canvas;
  // The canvas is handed down through direct children that have a rectangle; the descent ends at
  // an object without one.
  for (const auto& child : Object().Children())
    if (Rectangle* below = Of(*child)) below->Join(canvas);
}

void Rectangle::Drive(Vector2 corner, Vector2 size) {
  driven_ = true;
  // sizeDelta_ stays untouched, so the size the element asks for outlasts what the group gives it.
  corner_ = corner, drivenSize_ = size;
  Place();
}

bool Rectangle::IsInGroup() const {
  const Rectangle* parent = Parent();
  const LayoutElement* element = GetParts().element;
  return parent && parent->GetParts().group && !(element && element->IgnoresLayout());
}

void Rectangle::Place() {
  Vector2 at, size;
  if (driven_) {
    const Rect around = Surroundings();
    size = drivenSize_;
    at = {around.x + corner_.x + pivot_.x * size.x, around.Top() - corner_.y - (1 - pivot_.y) * size.y};
  } else {
    // Anchors 0.25 and 0.75 in a parent 200 wide with a delta of -20 give 80. A delta that takes
    // away more than there is ends at 0.
    size = Surroundings().Size() * (anchorMax_ - anchorMin_) + sizeDelta_;
    size = {std::max(size.x, 0.0f), std::max(size.y, 0.0f)};
    at = Reference() + position_;
  }
  if (at != at_) {
    // Stored before the object moves, so that at_ and the object agree afterwards. The object's z
    // is kept.
    at_ = at;
    placing_ = true;
    Object().SetLocalPosition({at.x, at.y, Object().LocalPosition().z});
    placing_ = false;
    if (canvas_) canvas_->PlacesChanged();
  }
  if (size != size_) {
    const Vector2 before = size_;
    size_ = size;
    Resized(before);
  }
}

void Rectangle::Resized(Vector2 before) {
  if (canvas_) canvas_->PlacesChanged();
  if (before.x != size_.x) measured_[1] = false;
  arranged_[0] = arranged_[1] = false;
  // Children count from this rectangle, so they are placed again even if nothing of their own
  // changed. Those whose size changes as well go on to their children.
  for (size_t i = 0; i < Object().Children().size(); ++i)
    if (Rectangle* child = Of(*Object().Children()[i])) child->Place();
  // Where a layout group placed it, the pass that runs goes on below it.
  const bool fitsHeight = fitHeight_ != Fit::NONE && before.x != size_.x;
  if (!driven_ && IsActive() && (GetParts().group || fitsHeight)) LayoutPass::Add(*this);
  LayoutPass::TellResized(*this);
}

const Rectangle::Parts& Rectangle::GetParts() const {
  if (partsKnown_) return parts_;
  partsKnown_ = true;
  parts_ = {};
  for (const auto& component : Object().Components()) {
    // Disabled components are left out, so a disabled group doesn't arrange and a disabled element
    // asks for nothing. The casts don't exclude each other: one component can fill several parts.
    if (!component->IsEnabled()) continue;
    Component* one = component.get();
    if (auto* graphic = dynamic_cast<Graphic*>(one)) parts_.graphics.push_back(graphic);
    if (auto* measured = dynamic_cast<Measured*>(one)) parts_.measured.push_back(measured);
    if (auto* group = dynamic_cast<LayoutGroup*>(one)) parts_.group = group;
    if (auto* element = dynamic_cast<LayoutElement*>(one)) parts_.element = element;
    if (auto* canvasGroup = dynamic_cast<CanvasGroup*>(one)) parts_.canvasGroup = canvasGroup;
    if (auto* mask = dynamic_cast<Mask*>(one)) parts_.mask = mask;
  }
  return parts_;
}

}  // namespace engine
