#pragma once
#include <map>
#include <vector>

#include "core/collections/fixedsizequeue.h"
#include "dispatch/dispatcherorder.h"

namespace corvantis {

class Squad;

// What a dispatcher works with.
class DispatcherResources {
 public:
  // Of all his districts, gathered anew for each action.
  std::vector<Unit*> units;
  std::vector<Scene*> scenes;

  // The last four of this duty, the newest first.
  FixedSizeQueue<GivenOrder>& OrdersOf(const Unit& unit);

 private:
  std::map<std::shared_ptr<const Squad>, FixedSizeQueue<GivenOrder>> lastUnitsOrders_;
};

}  // namespace corvantis
