#include "tutorials/scripts/sharedsteps.h"

#include "incidents/map/scene.h"

namespace corvantis {

using engine::Routine;

GenericTutorial::Condition HasEnded(engine::Ref<Scene> scene) {
  return [scene] { return !scene || scene->HasEnded(); };
}

Routine Welcome(GenericTutorial& tutorial) {
  co_await tutorial.Show("cutscene1_alpha");
  co_await tutorial.Show("map");
  co_await tutorial.Show("teams", TutorialTarget("unitsList/panel", "bottomBar/unitsButton"));
  co_await tutorial.Show("wait_incident", "topBar/shiftLine");
}

Routine ShowScene(GenericTutorial& tutorial, std::string option, engine::Ref<Scene> scene, float height) {
  if (scene) co_await tutorial.LookAt(scene->Position(), height);
  if (scene) co_await tutorial.Show(option, *scene, HasEnded(scene));
}

}  // namespace corvantis
