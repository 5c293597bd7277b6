/*
 * Draws one frame, the cameras' views first and then each canvas; the photograph takes the same
 * path and reads the finished screen back.
 */
#include "engine/app/drawframe.h"

#include "engine/graphics/renderer.h"
#include "engine/ui/canvas.h"
#include "engine/view/cameraview.h"

namespace engine {

void DrawFrame(Renderer& renderer) {
  renderer.Begin();
  CameraView::DrawAll(renderer);
  for (Canvas* canvas : Canvas::All()) renderer.Draw(canvas->Draw(), canvas->Scale());
}

Picture PhotographScreen() {
  Renderer* renderer = Renderer::Current();
  if (!renderer) return {};
  DrawFrame(*renderer);
  return renderer->ReadScreen();
}

}  // namespace engine
