#include "ui/room/globe/globeclicker.h"

#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/input/input.h"
#include "ui/room/globe/mainmenubigscreencamera.h"
#include "ui/room/globe/menuearth.h"

namespace corvantis {
namespace {

constexpr float ZOOM_OUT_DELAY = 0.5f, ZOOM_OUT_SPEED = 10;

}  // namespace

void GlobeClicker::Describe(engine::Members<GlobeClicker>& m) {
  m.Base<Component>()("screenCamera", &GlobeClicker::screenCamera_)("zoomSpeed", &GlobeClicker::zoomSpeed_);
}
REGISTER_TYPE(GlobeClicker);

void GlobeClicker::Update() {
  if (blockZoom) return;
  const engine::Input& input = engine::Input::Current();
  const float wheel = input.Scroll().y, frame = engine::TheClock().FrameTime();
  if (wheel != 0) zoomsOut_ = false;
  if (!zoomsOut_)
    UpdateZoom(input.IsPointerOverCanvas() ? 0 : wheel);
  else if ((zoomOutDelay_ -= frame) <= 0)
    UpdateZoom(-ZOOM_OUT_SPEED * frame);
}

void GlobeClicker::UpdateZoom(float step) {
  zoomLevel_ = engine::Clamp01(zoomLevel_ + zoomSpeed_ * step * std::min(1.5f - zoomLevel_, 1.0f));
  screenCamera_->CenterOnEarth(zoomLevel_);
}

void GlobeClicker::ZoomOut() {
  zoomsOut_ = true;
  blockZoom = false;
  zoomOutDelay_ = ZOOM_OUT_DELAY;
}

void GlobeClicker::RestartCustomZoom() { zoomsOut_ = blockZoom = false; }

void GlobeClicker::ResetClicker() {
  MenuEarth::instance->ResetEarth();
  RestartCustomZoom();
  screenCamera_->CenterOnEarth(zoomLevel_ = 0);
}

}  // namespace corvantis
