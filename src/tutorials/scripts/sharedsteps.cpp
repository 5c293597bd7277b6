#include "tutorials/scripts/sharedsteps.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "incidents/map/scene.h"
#include "tutorials/scripts/situation.h"
#include "units/map/unit.h"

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

Routine SendUnit(GenericTutorial& tutorial, engine::Ref<Unit> unit, engine::Ref<Scene> scene, std::string selectOption,
                 std::string sendOption) {
  const ObjectType service = unit->SquadType();
  const auto isSettled = [&] { return HasEnded(scene)() || Situation::IsServedBy(*scene, service); };
  const auto isSelected = [&] {
    return Situation::SelectedUnit() && Situation::SelectedUnit()->SquadType() == service;
  };
  if (Config::instance().playerConfig.HasClassicControls()) sendOption += "_classic";
  while (unit && !isSettled()) {
    if (!isSelected()) co_await tutorial.LookAt(unit->Position());
    if (unit) co_await tutorial.Ask(selectOption, *unit, [&] { return isSettled() || isSelected(); });
    if (!isSettled()) co_await tutorial.LookAt(scene->Position());
    if (!isSettled()) co_await tutorial.Ask(sendOption, *scene, [&] { return isSettled() || !isSelected(); });
  }
}

Routine ShowScene(GenericTutorial& tutorial, std::string option, engine::Ref<Scene> scene, float height) {
  if (scene) co_await tutorial.LookAt(scene->Position(), height);
  if (scene) co_await tutorial.Show(option, *scene, HasEnded(scene));
}

}  // namespace corvantis
