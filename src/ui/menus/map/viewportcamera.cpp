#include "ui/menus/map/viewportcamera.h"

#include <algorithm>

#include "core/math/vectors.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"
#include "map/imagery/maplook.h"

namespace corvantis {
namespace {

constexpr float FARTHEST_VIEW = 1.5f;  // in sides of the map: room for the panels beside it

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

void ViewportCamera::Pan(engine::Vector2 pixels) { Place(ScreenToWorldPos({}), pixels, Size()); }

void ViewportCamera::Zoom(float factor, engine::Vector2 around) {
  Place(ScreenToWorldPos(around), around, Size() * factor);
}

float ViewportCamera::Size() const { return Cam().Lens().size; }

float ViewportCamera::UnitsPerPixel() const { return 2 * Size() / Cam().Lens().PixelRect().height; }

engine::Vector2 ViewportCamera::ScreenToWorldPos(engine::Vector2 position) const {
  return ToVector2WithoutY(Object().Position()) + (position - Cam().Lens().PixelRect().Center()) * UnitsPerPixel();
}

void ViewportCamera::Place(engine::Vector2 ground, engine::Vector2 onScreen, float size) {
  engine::Camera& lens = Cam().Lens();
  lens.size =
      std::clamp(size, MIN_VIEWPORT_SIZE, std::max({map_.width, map_.height, MIN_VIEWPORT_SIZE}) * FARTHEST_VIEW);
  const engine::Vector2 center = ground - (onScreen - lens.PixelRect().Center()) * UnitsPerPixel();
  const engine::Rect allowed = map_.Grown(lens.size / 2);
  Object().SetPosition(
      {std::clamp(center.x, allowed.x, allowed.Right()), HEIGHT, std::clamp(center.y, allowed.y, allowed.Top())});
}

}  // namespace corvantis
