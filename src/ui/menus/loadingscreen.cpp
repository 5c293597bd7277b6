#include "ui/menus/loadingscreen.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/bar.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/motion.h"
#include "engine/ui/text.h"
#include "map/loading/loadingprogress.h"

namespace corvantis {

void LoadingScreen::Describe(engine::Members<LoadingScreen>& m) {
  m.Base<Component>()("stage", &LoadingScreen::stage_)("progress", &LoadingScreen::progress_);
}
REGISTER_TYPE(LoadingScreen);

void LoadingScreen::Update() {
  stage_->SetText(LoadingProgress::Stage());
  progress_->SetFilled(LoadingProgress::Percent() / 100);
}

void LoadingScreen::Finish() { StartRoutine(FadeOut()); }

engine::Routine LoadingScreen::FadeOut() {
  auto& group = Object().Add<engine::CanvasGroup>();
  group.SetCatchesPointer(false);
  co_await engine::Animate("screen", [&group](float done) { group.SetAlpha(1 - done); });
  Object().Destroy();
}

}  // namespace corvantis
