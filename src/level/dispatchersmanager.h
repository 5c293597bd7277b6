// Which hired dispatchers are at work, and so who is paid for the duty. The running game has one.
#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"

namespace corvantis {

class Dispatcher;

class DispatchersManager : public engine::Subscriber {
 public:
  explicit DispatchersManager(engine::Event<>& dutyStarted);

  // Gives it the next place in the list, unless it has one from a save.
  void AddDispatcher(const std::shared_ptr<Dispatcher>& dispatcher);
  // It is still paid for the duty that runs.
  void RemoveDispacher(Dispatcher& dispatcher);

  const std::vector<std::shared_ptr<Dispatcher>>& Dispatchers() const { return dispatchers_; }
  int GetDispatchersSalaries() const;

 private:
  std::vector<std::shared_ptr<Dispatcher>> dispatchers_, usedDispatchers_;
  int lastOrderInList_ = 0;
};

}  // namespace corvantis
