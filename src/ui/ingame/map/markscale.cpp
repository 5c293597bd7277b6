#include "ui/ingame/map/markscale.h"

#include <algorithm>
#include <cmath>

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"
#include "map/imagery/ground.h"

namespace corvantis {
namespace {

// Pixels of the interface in a world unit: where the screen shows a whole island, and where it shows a town.
constexpr float FAR = 12, NEAR = 40;
constexpr float LEAST_SHARE = 0.7f, LEAST_FOR_FINGERS = 0.8f, LEGIBLE_SCALE = 0.85f;
constexpr float STEP = 0.05f;  // each one draws all marks anew

}  // namespace

void MarkScale::Describe(engine::Members<MarkScale>& m) { m.Base<Component>(); }
REGISTER_TYPE(MarkScale);

float MarkScale::Share() {
  const engine::CameraView* camera = engine::CameraView::Main();
  if (!camera) return 1;
  const float nearness = engine::InverseLerp(FAR, NEAR, GroundScale(camera->Lens()));
  const engine::Screen& screen = engine::Screen::Current();
  const float least = screen.IsPortrait() ? LEAST_FOR_FINGERS : LEAST_SHARE;
  const float share = std::round(std::lerp(least, 1.0f, nearness) / STEP) * STEP;
  return std::clamp(LEGIBLE_SCALE / screen.CanvasScale(), share, 1.0f);
}

void MarkScale::LateUpdate() { Object().Get<engine::Canvas>()->SetScaleShare(Share()); }

}  // namespace corvantis
