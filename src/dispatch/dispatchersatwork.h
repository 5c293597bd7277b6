#pragma once
#include <map>
#include <memory>

#include "dispatch/dispatchercontroller.h"
#include "engine/base/event.h"

namespace corvantis {

class DispatchersManager;

// Lets the hired dispatchers work their districts during a duty.
class DispatchersAtWork final : public engine::Subscriber {
 public:
  DispatchersAtWork(const DispatchersManager& staff, engine::Event<>& dutyStarted);

  // Each frame of a duty it is the turn of one of them.
  void CustomUpdate(float gameSeconds);

 private:
  const DispatchersManager& staff_;
  std::map<std::shared_ptr<Dispatcher>, DispatcherController> controllers_;  // of this duty
  int turn_ = 0;
};

}  // namespace corvantis
