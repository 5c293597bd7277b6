/*
 * Draws a fade as a band of triangles whose vertices carry the alpha. The colour stays the same
 * along the way, and only its alpha falls.
 */
#include "engine/ui/graphics/gradient.h"

#include "engine/base/smoothstep.h"
#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {

void Gradient::Describe(Members<Gradient>& m) {
  m.Base<Graphic>()("vertical", &Gradient::vertical_)("solid", &Gradient::solid_);
}
REGISTER_TYPE(Gradient);

// In strips, so that it can ease in and out: a straight fade shows its edges.
void Gradient::Draw(DrawList& list, const DrawPlace& place) const {
  constexpr uint32_t STRIPS = 24;
  std::vector<DrawVertex> vertices;
  std::vector<uint32_t> indices;
  for (uint32_t edge = 0; edge <= STRIPS; ++edge) {
    // With solid_ at 0.5, the edge at 0.75 is halfway through the fade.
    const float along = static_cast<float>(edge) / STRIPS, faded = InverseLerp(solid_, 1, along);
    const uint32_t color = DrawList::Pack(place.Tint(GetColor().WithAlpha(GetColor().a * (1 - SmoothStep(faded)))));
    for (const float across : {0.0f, 1.0f}) {
      const Vector2 at = vertical_ ? Vector2{across, along} : Vector2{along, across};
      vertices.push_back(
          {{place.rect.x + at.x * place.rect.width, place.rect.y + at.y * place.rect.height}, {}, color});
    }
    // Each edge adds two vertices, so a strip uses its own pair and the next edge's: strip 0 is 0,
    // 1, 2 and 2, 1, 3. The last edge starts no strip.
    if (edge < STRIPS)
      for (const uint32_t corner : {0, 1, 2, 2, 1, 3}) indices.push_back(2 * edge + corner);
  }
  list.Triangles(nullptr, vertices, indices);
}

}  // namespace engine
