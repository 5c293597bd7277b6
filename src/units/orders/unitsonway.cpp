#include "units/orders/unitsonway.h"

#include "core/collections/lists.h"
#include "incidents/map/scene.h"
#include "units/map/unit.h"

namespace corvantis {

void JoinUnitsOnWay(Scene& scene, Unit& unit) {
  AddDistinct(scene.unitsOnWay, engine::Ref<Unit>(&unit));
  scene.unitsOnWayChanged(unit.SquadType());
}

bool LeaveUnitsOnWay(Scene* scene, Unit& unit) {
  if (!scene || !std::erase(scene->unitsOnWay, &unit)) return false;
  scene->unitsOnWayChanged(unit.SquadType());
  return true;
}

}  // namespace corvantis
