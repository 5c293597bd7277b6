/*
 * Draws a rounded box, cut to its filled share, with an optional shadow beneath. The setters go
 * through Change, so equal values cause no redraw.
 */
#include "engine/ui/graphics/box.h"

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {

void Box::Describe(Members<Box>& m) {
  m.Base<Graphic>()("radius", &Box::radius_)("border", &Box::border_)("borderColor", &Box::borderColor_)(
      "shadow", &Box::shadow_)("shadowColor", &Box::shadowColor_)("filled", &Box::filled_);
}
REGISTER_TYPE(Box);

void Box::SetRadius(float radius) { Change(radius_, radius); }

void Box::SetBorder(float width, const Color& color) {
  Change(border_, width);
  Change(borderColor_, color);
}

void Box::SetFilled(float filled) { Change(filled_, Clamp01(filled)); }

void Box::Draw(DrawList& list, const DrawPlace& place) const {
  Rect rect = place.rect;
  rect.width *= filled_;
  if (rect.width <= 0 || rect.height <= 0) return;
  // Taken after the cut to the filled share: a box of 100 by 20 filled to 0.1 is 10 wide, so its
  // radius is at most 5.
  const float radius = std::min(radius_, std::min(rect.width, rect.height) / 2);
  // The shadow comes first so that the box covers it. Up is positive, so subtracting lowers it: 12
  // gives 4.
  if (shadow_ > 0)
    list.Box({.rect = {rect.x, rect.y - shadow_ / 3, rect.width, rect.height},
              .radius = radius,
              .fill = place.Tint(shadowColor_),
              .softness = shadow_});
  list.Box({.rect = rect,
            .radius = radius,
            .fill = place.Tint(GetColor()),
            .border = border_,
            .borderColor = place.Tint(borderColor_)});
}

}  // namespace engine
