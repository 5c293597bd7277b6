// Runs the cut-scenes of a game: those that its story asks for, and those of the console. A cut-scene is the sequence
// of its name.
#pragma once
#include <functional>
#include <string>

#include "core/collections/mean.h"
#include "core/update/scenesingleton.h"

namespace corvantis {

class Cutscenes final : public SceneSingleton<Cutscenes> {
 public:
  // `afterCutsceneEnd` runs exactly once, before the game goes on; at once where the cut-scene isn't shown. `force`
  // shows it against the player's options, and where nobody watches.
  void RunCutscene(const std::string& name, std::function<void()> afterCutsceneEnd, bool force);

  static bool IsCutsceneRunning() { return instance && instance->isRunning_; }
  const std::string& RunningCutsceneName() const { return runningCutsceneName_; }  // the one started last

 private:
  void InitializeSingleton() override;
  bool MayRun(const std::string& name, bool force) const;
  engine::Routine Run(std::string name);
  void SendFrameRate();

  std::function<void()> afterCutsceneEnd_;
  std::string runningCutsceneName_;
  Mean frameRate_;  // of the cut-scenes since the last duty ended
  bool isRunning_ = false;
};

}  // namespace corvantis
