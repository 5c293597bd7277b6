#pragma once
#include <string>

#include "core/update/scenesingleton.h"

namespace corvantis {

// Follows where the player is in a game, to tell the analytics when they leave it.
class LogExitState final : public SceneSingleton<LogExitState> {
 public:
  void LogExit(bool exitToMenu) const;

 private:
  void InitializeSingleton() override;
  void SetStatus(std::string status, int duty);

  std::string currentStatus_ = "Starting";
  int currentDuty_ = 0;
  std::string lastCall_;  // of this duty
};

}  // namespace corvantis
