#include "ui/ingame/map/mappin.h"

#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "engine/view/cameraview.h"

namespace corvantis {

void MapPin::Describe(engine::Members<MapPin>& m) { m.Base<Component>(); }
static const engine::Registration<MapPin> registration;

void MapPin::LateUpdate() {
  const engine::CameraView* camera = engine::CameraView::Main();
  engine::Rectangle& rectangle = engine::Rectangle::For(Object());
  if (!camera || !rectangle.GetCanvas()) return;
  const engine::Vector3 onScreen = camera->Lens().WorldToScreen(place);
  // On whole pixels, so that letters stay crisp.
  const engine::Vector2 pixel{engine::Round(onScreen.x), engine::Round(onScreen.y)};
  const engine::Vector2 position = pixel / rectangle.GetCanvas()->Scale() - rectangle.Parent()->Size() / 2;
  if (position != rectangle.Position()) rectangle.SetPosition(position);
}

}  // namespace corvantis
