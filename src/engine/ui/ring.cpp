/*
 * Draws a ring as up to two layers, the track and above it the filled part in the graphic's own
 * colour.
 */
#include "engine/ui/ring.h"

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {

void Ring::Describe(Members<Ring>& m) {
  m.Base<Graphic>()("thickness", &Ring::thickness_)("track", &Ring::track_)("filled", &Ring::filled_);
}
REGISTER_TYPE(Ring);

void Ring::SetThickness(float thickness) { Change(thickness_, thickness); }
void Ring::SetTrack(const Color& color) { Change(track_, color); }
void Ring::SetFilled(float filled) { Change(filled_, Clamp01(filled)); }

void Ring::Draw(DrawList& list, const DrawPlace& place) const {
  // The radius is half the shorter side, so a place of 100 by 60 gives 30.
  DrawRing ring{.center = place.rect.Center(),
                .radius = std::min(place.rect.width, place.rect.height) / 2,
                .width = thickness_,
                .color = place.Tint(track_)};
  // A full ring would cover the track, so the track is left out.
  if (track_.a > 0 && filled_ < 1) list.Ring(ring);
  // A quarter filled ends at 90 degrees.
  ring.to = 360 * filled_;
  ring.color = place.Tint(GetColor());
  if (filled_ > 0) list.Ring(ring);
}

}  // namespace engine
