#pragma once
#include <string>

#include "core/update/scenesingleton.h"

namespace corvantis {

// Writes the analytics into the log. Only where `analyticsServer` is set do they leave the machine: once a second, as
// lines of a form each, with nothing that tells who is playing.
class AnalyticsTracker final : public SceneSingleton<AnalyticsTracker> {
 private:
  void InitializeSingleton() override;
  void Track(const std::string& hit);
  engine::Routine Send();

  std::string unsent_;
  bool isSending_ = false;
};

}  // namespace corvantis
