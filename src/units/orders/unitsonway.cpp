#include "units/orders/unitsonway.h"

#include "core/collections/lists.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "staff/squad.h"
#include "units/map/unit.h"

namespace corvantis {

void ReportSent(Scene& scene, const Unit& unit, const std::string& by) {
  if (!by.empty())
    scene.incidentScene->AddAarFormat("aar_squad_order_solve", by, unit.squad->Name, scene.ShowedTitle());
}

void JoinUnitsOnWay(Scene& scene, Unit& unit) {
  AddDistinct(scene.unitsOnWay, engine::Ref<Unit>(&unit));
  scene.unitsOnWayChanged(unit.SquadType());
}

bool LeaveUnitsOnWay(Scene* scene, Unit& unit) {
  if (!scene || !std::erase(scene->unitsOnWay, &unit)) return false;
  scene->unitsOnWayChanged(unit.SquadType());
  return true;
}

void TurnBack(Scene* scene, Unit& unit) {
  if (!LeaveUnitsOnWay(scene, unit) || unit.IsDestroyed()) return;
  scene->incidentScene->AddAarFormat("aar_squad_cancelled", unit.squad->Name, scene->ShowedTitle());
  scene->InteractionTriggered();
}

}  // namespace corvantis
