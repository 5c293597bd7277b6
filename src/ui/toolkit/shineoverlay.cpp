#include "ui/toolkit/shineoverlay.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/motion.h"

namespace corvantis {

void ShineOverlay::Describe(engine::Members<ShineOverlay>& m) { m.Base<Component>(); }
REGISTER_TYPE(ShineOverlay);

void ShineOverlay::Play() {
  if (!IsActive()) return;
  StopRoutines();
  StartRoutine(engine::Animate("sweep", [this](float part) { Show(part); }));
}

void ShineOverlay::Show(float part) const {
  Object().Get<engine::Box>()->SetFilled(part);
  Object().Get<engine::CanvasGroup>()->SetAlpha(1 - part * part);
}

}  // namespace corvantis
