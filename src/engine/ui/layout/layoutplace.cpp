/*
 * Turns the distances and sizes of a LayoutPlace into a rectangle's pivot, fit, anchors and
 * offsets. Apply first makes a Span for each axis, counted from the left or the top, then turns
 * the vertical one over because rectangles count upwards from the bottom. Complaints about a place
 * inside a layout group are returned only after the values have been set.
 */
#include "engine/ui/layout/layoutplace.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/layout/layoutgroup.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

// From the near edge, in the parent: anchors and offsets from them.
struct Span {
  LayoutLength from, to;
  float pivot = 0.5f;
  Fit fit = Fit::NONE;
};

LayoutLength Sum(LayoutLength a, LayoutLength b, float sign = 1) {
  return {a.fraction + sign * b.fraction, a.pixels + sign * b.pixels};
}
LayoutLength Half(LayoutLength length) { return {length.fraction / 2, length.pixels / 2}; }

// Two edges win over a size. With right="16" and width="100" the far end is {1, -16} and the near
// end {1, -116}, with the pivot on the far edge. Without the width both ends are {1, -16}, and the
// fit lets the content grow away from that edge.
Span SpanOf(const LayoutPlace::Side& side, bool inGroup) {
  const LayoutLength start, middle{0.5f, 0}, end{1, 0}, size = side.size.value_or(start);
  // The group decides the position, so just the size counts, laid off from zero.
  if (inGroup) return {start, size};
  // Without a size the content decides.
  const Fit fit = side.size ? Fit::NONE : Fit::PREFERRED;
  const LayoutLength far = Sum(end, side.far.value_or(start), -1);
  if (side.near && side.far) return {*side.near, far};
  if (side.near) return {*side.near, Sum(*side.near, size), 0, fit};
  if (side.far) return {Sum(far, size, -1), far, 1, fit};
  // Centred: a width of 100 runs from 50 pixels before the middle to 50 after it.
  if (side.size) return {Sum(middle, Half(size), -1), Sum(middle, Half(size))};
  return {start, end};
}

}  // namespace

std::optional<LayoutLength>* LayoutPlace::Find(std::string_view attribute) {
  if (attribute == "left") return &across.near;
  if (attribute == "right") return &across.far;
  if (attribute == "width") return &across.size;
  if (attribute == "top") return &down.near;
  if (attribute == "bottom") return &down.far;
  if (attribute == "height") return &down.size;
  return nullptr;
}

std::string LayoutPlace::Apply(SceneObject& object) const {
  if (object.Get<Canvas>()) return {};  // fills the screen
  const LayoutElement* element = object.Get<LayoutElement>();
  const bool inGroup = object.Parent() && object.Parent()->Get<LayoutGroup>() && !(element && element->IgnoresLayout());
  const Span x = SpanOf(across, inGroup), y = SpanOf(down, inGroup);
  Rectangle& rectangle = *Rectangle::Of(object);
  // An element hung from the top has a pivot of 0 in its span, which becomes 1 here, so it grows
  // downwards.
  if (!hasPivot) rectangle.SetPivot({x.pivot, 1 - y.pivot});
  rectangle.SetFit(x.fit, y.fit);
  // Turning the axis over also swaps its ends: top="10" with height="30" spans 10 to 40 from the
  // top, which gives anchors at 1 and offsets from -40 to -10.
  rectangle.SetAnchors({x.from.fraction, 1 - y.to.fraction}, {x.to.fraction, 1 - y.from.fraction});
  rectangle.SetOffsets({x.from.pixels, -y.to.pixels}, {x.to.pixels, -y.from.pixels});
  if (!inGroup) return {};
  if (across.near || across.far || down.near || down.far) return "a layout group decides where this element stands";
  // In a group a span starts at zero, so a fraction here can come only from the size.
  if (x.to.fraction != 0 || y.to.fraction != 0) return "in a layout group a size can't be a part of the parent's";
  return {};
}

}  // namespace engine
