#include "ui/menus/startscreen.h"

#include "engine/app/application.h"
#include "engine/base/type.h"
#include "engine/ui/layouts.h"

namespace corvantis {

void StartScreen::Describe(engine::Members<StartScreen>& m) {
  m.Base<Component>()("version", &StartScreen::version_)("quitButton", &StartScreen::quitButton_);
}
static const engine::Registration<StartScreen> registration;

void StartScreen::DefineScene() {
  engine::World::Current().DefineScene(SCENE, [](engine::SceneObject&) { engine::Layouts::Current().Build("StartScreen"); });
}

void StartScreen::Created() {
  const auto* application = engine::Application::Current();
  if (application) version_->SetText(application->Version());
  quitButton_->Clicked.Add(this, [] { engine::Application::Current()->Quit(); });
}

}  // namespace corvantis
