/*
 * Draws a track, the filled part over it and a knob over both, all as round-ended boxes. PartAt is
 * the reverse of how Draw places the knob, so the two must use the same inset.
 */
#include "engine/ui/graphics/bar.h"

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/ui/rectangle.h"

namespace engine {

void Bar::Describe(Members<Bar>& m) {
  m.Base<Graphic>()("from", &Bar::from_)("filled", &Bar::to_)("thickness", &Bar::thickness_)("knob", &Bar::knob_);
  m("vertical", &Bar::vertical_)("track", &Bar::track_);
}
REGISTER_TYPE(Bar);

void Bar::SetPart(float from, float to) {
  Change(from_, Clamp01(from));
  Change(to_, Clamp01(to));
}

float Bar::PartAt(Vector2 screen) const {
  const Rectangle& rectangle = *Rectangle::Of(Object());
  const Vector2 at = rectangle.FromCorner(screen);
  const float along = vertical_ ? at.y : at.x, length = vertical_ ? rectangle.Height() : rectangle.Width();
  // The knob's middle travels from half a knob after the start to half a knob before the end. With
  // length 200 and knob 20 that is 10 to 190, so a point at 100 gives 0.5.
  return InverseLerp(knob_ / 2, length - knob_ / 2, along);
}

void Bar::Draw(DrawList& list, const DrawPlace& place) const {
  const Rect& rect = place.rect;
  const float length = vertical_ ? rect.height : rect.width, across = vertical_ ? rect.width : rect.height;
  auto draw = [&](float from, float to, float thickness, const Color& color) {
    if (to <= from) return;
    const float side = (across - thickness) / 2;
    const Rect piece = vertical_ ? Rect{rect.x + side, rect.y + from, thickness, to - from}
                                 : Rect{rect.x + from, rect.y + side, to - from, thickness};
    list.Box({.rect = piece, .radius = std::min(thickness, to - from) / 2, .fill = place.Tint(color)});
  };
  const float thickness = thickness_ > 0 ? thickness_ : across;
  if (track_.a > 0) draw(0, length, thickness, track_);
  // Keeps the knob inside the rectangle: at 0 it ends up at knob_ / 2, not on the edge.
  const float end = knob_ / 2 + to_ * (length - knob_);
  draw(from_ * length, end, thickness, GetColor());
  if (knob_ > 0) draw(end - knob_ / 2, end + knob_ / 2, knob_, GetColor());
}

}  // namespace engine
