/*
 * Draws the track as a ring first and the filled part over it, in one piece or in dashes. One
 * DrawRing serves for both, so the track has to be drawn before its end is moved.
 */
#include "engine/ui/graphics/ring.h"

#include <algorithm>
#include <numbers>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {

namespace {

void DrawDashes(DrawList& list, DrawRing ring, float length) {
  constexpr float MOST_DASHES = 90, SHARE_DRAWN = 0.6f;
  const float end = ring.to, circumference = 2 * std::numbers::pi_v<float> * ring.radius;
  // Rounds to a whole number of dashes for the full circle. Radius 50 and length 12 give 16
  // dashes, a step of 22.5 degrees and 13.5 of them drawn.
  const float step = 360 / std::clamp(Round(circumference * SHARE_DRAWN / length), 1.0f, MOST_DASHES);
  // The half step keeps a rounding error from adding another dash at the end.
  for (; ring.from < end - step / 2; ring.from += step) {
    ring.to = ring.from + step * SHARE_DRAWN;
    list.Ring(ring);
  }
}

}  // namespace

void Ring::Describe(Members<Ring>& m) {
  m.Base<Graphic>()("thickness", &Ring::thickness_)("track", &Ring::track_)("filled", &Ring::filled_);
  m("dash", &Ring::dash_);
}
REGISTER_TYPE(Ring);

void Ring::SetFilled(float filled) { Change(filled_, Clamp01(filled)); }

void Ring::Draw(DrawList& list, const DrawPlace& place) const {
  DrawRing ring{.center = place.rect.Center(),
                .radius = std::min(place.rect.width, place.rect.height) / 2,
                .width = thickness_,
                .color = place.Tint(track_)};
  if (track_.a > 0 && filled_ < 1) list.Ring(ring);
  ring.to = 360 * filled_;
  ring.color = place.Tint(GetColor());
  if (filled_ > 0) {
    if (dash_ > 0)
      DrawDashes(list, ring, dash_);
    else
      list.Ring(ring);
  }
}

}  // namespace engine
