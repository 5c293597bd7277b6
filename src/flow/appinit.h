// What has to stand before the first scene: settings, language, mods, the catalogue. It lives as long as the
// application.
#pragma once
#include <string>

#include "core/update/scenesingleton.h"

namespace corvantis {

class AppInit final : public SceneSingleton<AppInit> {
 public:
  // A step that fails is logged and ends it. It may run again: that reads the content anew and leaves the rest alone.
  static void OnBeforeSceneLoadRuntimeMethod();

  std::string LastExitStatus = "unknown";  // of the run before: "clean" or "dirty"
  bool launcherWasOffered = false;         // the panel of other games opens by itself once a run
  // For the console: how many steps were done, and what ended them.
  int CountOnBeforeSceneLoadRuntimeMethod = 0;
  std::string ErrorOnBeforeSceneLoadRuntimeMethod;
  bool OnBeforeSceneLoadRuntimeMethodSecondTimeWas = false;

 private:
  void InitializeSingleton() override;
  void RunSteps();
  void RecordStart();
  engine::Routine EndStart(bool inMenu);
  void Quit();

  bool askedForMods_ = false;
};

}  // namespace corvantis
