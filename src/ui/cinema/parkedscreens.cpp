#include "ui/cinema/parkedscreens.h"

#include "engine/ui/canvas.h"
#include "engine/view/cameraview.h"

namespace corvantis {

ParkedScreens::ParkedScreens(int belowOrder) {
  for (engine::CameraView* camera : engine::CameraView::All()) cameras_.emplace_back(camera)->SetEnabled(false);
  for (engine::Canvas* canvas : engine::Canvas::All())
    if (canvas->Order() < belowOrder) canvases_.emplace_back(canvas)->SetHidden(true);
}

ParkedScreens::~ParkedScreens() {
  for (const auto& camera : cameras_)
    if (camera) camera->SetEnabled(true);
  for (const auto& canvas : canvases_)
    if (canvas) canvas->SetHidden(false);
}

}  // namespace corvantis
