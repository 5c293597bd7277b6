// Where the rules ask for a film or a cut-scene. A view hears `Requested`, shows it and calls `End`, also when it
// declines or the player skips it. With nobody listening a request ends at once.
#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"

namespace corvantis {

class Screening {
 public:
  engine::Event<const std::string&> Requested;  // the name

  // One at a time: a request during another ends at once.
  void Play(const std::string& name, std::function<void()> afterEnd = {});
  void End();
  bool IsRunning() const { return !running_.empty(); }

 private:
  std::string running_;
  std::function<void()> afterEnd_;
};

}  // namespace corvantis
