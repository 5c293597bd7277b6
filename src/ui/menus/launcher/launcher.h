// The menu's panel of other games. With nothing to list it stays closed, and so does its button.
#pragma once
#include "core/update/scenesingleton.h"
#include "engine/jobs/jobs.h"

namespace engine {
class Icon;
class Toggle;
}  // namespace engine

namespace corvantis {

class Launcher final : public SceneSingleton<Launcher> {
 public:
  static constexpr const char* typeName = "Launcher";
  static void Describe(engine::Members<Launcher>& members);

  // With `exit` its button ends the game. False where there is nothing to list.
  bool InitLauncher(bool exit);
  // Its button comes when a circle has turned for so many seconds.
  engine::Routine LoadingAnim(float timeToLoad);

 private:
  void Started() override;
  void ToggleAction(bool neverShow);

  engine::Job download_;
  engine::Ref<engine::SceneObject> launcherContent_, bannerTemplate_;
  engine::Ref<engine::Toggle> neverShowToggle_;
  engine::Ref<engine::Icon> loadingCircle_;
};

}  // namespace corvantis
