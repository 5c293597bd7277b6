#include "ui/toolkit/slidein.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/motion.h"
#include "engine/ui/rectangle.h"

namespace corvantis {

void SlideIn::Describe(engine::Members<SlideIn>& m) {
  m.Base<Component>()("from", &SlideIn::from_)("motion", &SlideIn::motion_);
}
REGISTER_TYPE(SlideIn);

void SlideIn::Enabled() {
  if (!Object().Get<engine::CanvasGroup>()) Object().Add<engine::CanvasGroup>();
  Show(0);
  StartRoutine(engine::Animate(motion_, [this](float part) { Show(part); }));
}

void SlideIn::Disabled() {
  for (const engine::SceneObject* around = Object().Parent(); around; around = around->Parent())
    if (!around->IsActive() && around->Get<SlideIn>()) return;  // it takes this one along
  if (engine::Canvas* canvas = engine::Rectangle::Of(Object())->GetCanvas())
    canvas->FadeOut(Object(), engine::Layouts::Current().GetStyles().Seconds("panelOut"));
}

void SlideIn::Finish() {
  StopRoutines();
  Show(1);
}

void SlideIn::Show(float part) {
  Object().Get<engine::CanvasGroup>()->SetAlpha(part);
  const engine::Vector2 shift = from_ * (1 - part);
  if (shift == shift_) return;
  engine::Rectangle& rectangle = *engine::Rectangle::Of(Object());
  rectangle.SetPosition(rectangle.Position() + shift - std::exchange(shift_, shift));
}

}  // namespace corvantis
