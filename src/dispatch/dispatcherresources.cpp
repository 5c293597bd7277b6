#include "dispatch/dispatcherresources.h"

#include "incidents/map/scene.h"
#include "units/map/unit.h"

namespace corvantis {

GivenOrder::GivenOrder(const UnitSceneScore& given)
    : order(given.order), scene(given.scene ? given.scene->incidentScene : nullptr) {}

FixedSizeQueue<GivenOrder>& DispatcherResources::OrdersOf(const Unit& unit) {
  return lastUnitsOrders_.try_emplace(unit.squad, 4).first->second;
}

}  // namespace corvantis
