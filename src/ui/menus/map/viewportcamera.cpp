#include "ui/menus/map/viewportcamera.h"

#include <algorithm>

#include "core/math/vectors.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"
#include "map/imagery/maplook.h"

namespace corvantis {
namespace {

constexpr float ROOM_FOR_PANELS = 1.9f;  // beside the whole map

}  // namespace

void ViewportCamera::Init(const engine::Rect& map, int layer) {
  map_ = map;
  Object().SetLocalRotation(engine::Quaternion::Euler({90, 0, 0}));
  engine::Camera& lens = Cam().Lens();
  lens.orthographic = true;
  lens.background = MapLook::LAND;
  lens.layers = 1u << layer;
  CenterOn(map, lens.PixelRect());
}

void ViewportCamera::CenterOn(const engine::Rect& area, const engine::Rect& onScreen) {
  const float unitsPerPixel =
      std::max(area.width / std::max(onScreen.width, 1.0f), area.height / std::max(onScreen.height, 1.0f));
  Place(area.Center(), onScreen.Center(), unitsPerPixel * Cam().Lens().PixelRect().height / 2);
}

void ViewportCamera::Drag(engine::Vector2 pixels) {
  Place(Center() - pixels * UnitsPerPixel(), Cam().Lens().PixelRect().Center(), Size());
}

void ViewportCamera::Pan(engine::Vector2 pixels) {
  constexpr float SIZES_PER_PIXEL = 0.001f;
  Place(Center() - pixels * Size() * SIZES_PER_PIXEL, Cam().Lens().PixelRect().Center(), Size());
}

void ViewportCamera::Zoom(float factor) { Place(Center(), Cam().Lens().PixelRect().Center(), Size() * factor); }

void ViewportCamera::Spread(float pixels, engine::Vector2 middle) {
  constexpr float EAGERNESS = 1.2f;
  Place(ScreenToWorldPos(middle), middle, Size() - pixels * UnitsPerPixel() * EAGERNESS);
}

engine::Vector2 ViewportCamera::Center() const { return ToVector2WithoutY(Object().Position()); }

float ViewportCamera::Size() const { return Cam().Lens().size; }

float ViewportCamera::UnitsPerPixel() const { return 2 * Size() / Cam().Lens().PixelRect().height; }

engine::Vector2 ViewportCamera::ScreenToWorldPos(engine::Vector2 position) const {
  return Center() + (position - Cam().Lens().PixelRect().Center()) * UnitsPerPixel();
}

void ViewportCamera::Place(engine::Vector2 ground, engine::Vector2 onScreen, float size) {
  engine::Camera& lens = Cam().Lens();
  const engine::Rect screen = lens.PixelRect();
  const float wholeMap = std::max(map_.height, map_.width * screen.height / std::max(screen.width, 1.0f)) / 2;
  lens.size = std::clamp(size, MIN_VIEWPORT_SIZE, std::max(wholeMap * ROOM_FOR_PANELS, MIN_VIEWPORT_SIZE));
  const engine::Vector2 center = ground - (onScreen - lens.PixelRect().Center()) * UnitsPerPixel();
  const engine::Rect allowed = map_.Grown(lens.size / 2);
  Object().SetPosition(
      {std::clamp(center.x, allowed.x, allowed.Right()), HEIGHT, std::clamp(center.y, allowed.y, allowed.Top())});
}

}  // namespace corvantis
