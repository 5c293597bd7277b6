#include "ui/menus/startscreen.h"

#include "engine/app/application.h"
#include "engine/base/type.h"
#include "engine/ui/layouts.h"
#include "engine/ui/screen.h"

namespace corvantis {

void StartScreen::Describe(engine::Members<StartScreen>& m) {
  m.Base<Component>()("menu", &StartScreen::menu_)("version", &StartScreen::version_)("quitButton",
                                                                                      &StartScreen::quitButton_);
}
static const engine::Registration<StartScreen> registration;

void StartScreen::DefineScene() {
  engine::World::Current().DefineScene(SCENE,
                                       [](engine::SceneObject&) { engine::Layouts::Current().Build("StartScreen"); });
}

void StartScreen::Created() {
  const auto* application = engine::Application::Current();
  if (application) version_->SetText("Version " + application->Version());
  RectChanged();
  quitButton_->Clicked.Add(this, [] { engine::Application::Current()->Quit(); });
}

// On an upright screen the menu stands where the thumb is.
void StartScreen::RectChanged() {
  menu_->SetAlignment(engine::HorizontalAlignment::LEFT, engine::Screen::Current().IsPortrait()
                                                             ? engine::VerticalAlignment::BOTTOM
                                                             : engine::VerticalAlignment::MIDDLE);
}

}  // namespace corvantis
