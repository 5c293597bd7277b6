#pragma once
#include <string>

#include "core/update/scenesingleton.h"

namespace engine {
struct HttpRequest;
}

namespace corvantis {

// Writes the analytics into the log. Only where `analyticsServer` is set do they leave the machine: once a second, as
// lines of a form each, with nothing that tells who is playing. What is left at the end of the game is sent then.
class AnalyticsTracker final : public SceneSingleton<AnalyticsTracker> {
 private:
  void InitializeSingleton() override;
  void Destroyed() override;
  void Track(const std::string& hit);
  engine::Routine Send();
  engine::HttpRequest TakeUnsent();

  std::string version_;
  std::string unsent_;
  bool isSending_ = false;
};

}  // namespace corvantis
