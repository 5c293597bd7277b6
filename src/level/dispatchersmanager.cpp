#include "level/dispatchersmanager.h"

#include <algorithm>

#include "core/collections/lists.h"
#include "core/update/runninggame.h"
#include "staff/dispatcher.h"

namespace corvantis {

DispatchersManager::DispatchersManager(engine::Event<>& dutyStarted) {
  dutyStarted.Add(this, [this] { usedDispatchers_ = dispatchers_; });
}

void DispatchersManager::AddDispatcher(const std::shared_ptr<Dispatcher>& dispatcher) {
  if (dispatcher->OrderInList == 0) dispatcher->OrderInList = lastOrderInList_ + 1;
  lastOrderInList_ = std::max(lastOrderInList_, dispatcher->OrderInList);
  AddDistinct(dispatchers_, dispatcher);
  AddDistinct(usedDispatchers_, dispatcher);
}

void DispatchersManager::RemoveDispacher(Dispatcher& dispatcher) {
  dispatcher.OrderInList = 0;
  std::erase(dispatchers_, dispatcher.shared_from_this());
  if (!TheGame().IsOnDuty()) usedDispatchers_ = dispatchers_;
}

int DispatchersManager::GetDispatchersSalaries() const {
  int sum = 0;
  for (const auto& dispatcher : usedDispatchers_) sum += dispatcher->GetSalary();
  return sum;
}

}  // namespace corvantis
