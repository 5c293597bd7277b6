#include "engine/view/spriteview.h"

#include "engine/base/type.h"
#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/view/maskview.h"

namespace engine {

void SpriteView::Describe(Members<SpriteView>& m) {
  m.Base<View>()("sprite", &SpriteView::sprite)("size", &SpriteView::size)("pivot", &SpriteView::pivot);
  m("material", &SpriteView::material)("values", &SpriteView::values)("outsideMask", &SpriteView::outsideMask);
  m.NotSaved("mask", &SpriteView::mask);
}
REGISTER_TYPE(SpriteView);

void SpriteView::Show(RenderQueue& queue, const Camera&) const {
  Placement placement = Place();
  placement.transform =
      placement.transform * Matrix4::Transform(Vector3((Vector2{0.5f, 0.5f} - pivot) * size), {}, {size.x, size.y, 1});
  queue.Add(placement, sprite, color, material, &values, mask ? mask->Cut(outsideMask) : nullptr);
}

}  // namespace engine
