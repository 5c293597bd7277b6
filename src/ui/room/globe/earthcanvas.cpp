#include "ui/room/globe/earthcanvas.h"

#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/rectangle.h"

namespace corvantis {

void EarthCanvas::Describe(engine::Members<EarthCanvas>& m) {
  using E = EarthCanvas;
  m.Base<Component>()("filmed", &E::filmed_)("speed", &E::speed_)("hideSize", &E::hideSize_)("showSize", &E::showSize_);
}
REGISTER_TYPE(EarthCanvas);

void EarthCanvas::Started() { Show(shown_); }

void EarthCanvas::ShowEarth() {
  StopRoutines();
  StartRoutine(Move(1));
}

void EarthCanvas::HideEarth() {
  StopRoutines();
  StartRoutine(Move(0));
}

engine::Routine EarthCanvas::Move(float target) {
  const float from = shown_;
  for (float progress = 0; progress < 1; co_await engine::NextFrame()) {
    progress += speed_ * engine::TheClock().FrameTime();
    Show(progress < 1 ? engine::Lerp(from, target, progress) : target);
  }
}

void EarthCanvas::Show(float shown) {
  shown_ = shown;
  engine::Rectangle::Of(Object())->SetSize(Lerp(hideSize_, showSize_, shown));
  Object().Get<engine::CanvasGroup>()->SetAlpha(shown);
  filmed_->SetActive(shown > 0);
}

}  // namespace corvantis
