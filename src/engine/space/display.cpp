/*
 * Queues a pane of dark glass that writes depth, then the canvas's draw lists on the same spot,
 * scaled from pixels to the display's size.
 */
#include "engine/space/display.h"

#include "engine/graphics/material.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

constexpr Color DARK_GLASS = Color::Hex(0x040608);

const std::shared_ptr<Material>& GlassMaterial() {
  static const auto material = std::make_shared<Material>(Material{.blend = Blend::OPAQUE, .depthWrite = true});
  return material;
}

}  // namespace

void Display::Describe(Members<Display>& m) {
  m.Base<View>()("size", &Display::size).NotSaved("canvas", &Display::canvas);
}
REGISTER_TYPE(Display);

// Canvases know no depth. So displays are drawn first, from far to near, and their glass keeps what is behind away.
void Display::Show(RenderQueue& queue, const Camera&) const {
  Placement placement = Place();
  // Kept without the glass's scale, since the picture needs one of its own.
  const Matrix4 toWorld = placement.transform;
  --placement.order;
  // Each display adds its glass after reading the queue's length, so the next one gets a higher
  // number. Glass and picture share it.
  placement.group = static_cast<uint32_t>(queue.Items().size()) + 1;
  placement.groupPosition = Object().Position();
  placement.transform = toWorld * Matrix4::Transform({}, {}, {size.x, size.y, 1});
  queue.Add(placement, Sprite{}, DARK_GLASS, GlassMaterial());
  if (!canvas || !canvas->IsActive()) return;

  const Vector2 pixels = canvas->Size();
  // A canvas of 1600 by 900 pixels on the default size gets 0.001 per pixel, starting from the
  // corner at -0.8, -0.45.
  placement.transform = toWorld * Matrix4::Transform(Vector3(-size / 2), {}, {size.x / pixels.x, size.y / pixels.y, 1});
  // The pointers made here own nothing, so the canvas's lists must live until the queue has been
  // drawn.
  for (const DrawList* list : canvas->Draw())
    queue.Add(placement, std::shared_ptr<const DrawList>(std::shared_ptr<void>(), list), color);
}

}  // namespace engine
