#include "ui/ingame/units/unitstatuslook.h"

#include <map>
#include <typeindex>

#include "catalogue/assets/unitlook.h"
#include "units/chase/chasetask.h"
#include "units/map/unit.h"
#include "units/movement/airflytask.h"
#include "units/movement/airfollowtask.h"
#include "units/movement/patroltask.h"
#include "units/movement/roadmovetask.h"
#include "units/orders/firereactions.h"
#include "units/orders/solvescenetask.h"
#include "units/orders/transporttopoitask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

const Symbol UnitStatusIcon::chaseIcon = GetIconForStatus(UnitStatusType::CHASING);
const Symbol UnitStatusIcon::fightIcon = GetIconForStatus(UnitStatusType::FIGHTING);
const Symbol UnitStatusIcon::offIcon = GetIconForStatus(UnitStatusType::INACTIVE);
const Symbol UnitStatusIcon::onSiteIcon = GetIconForStatus(UnitStatusType::SOLVING_INCIDENT);
const Symbol UnitStatusIcon::onWayIcon = GetIconForStatus(UnitStatusType::GOING);
const Symbol UnitStatusIcon::patrolIcon = GetIconForStatus(UnitStatusType::PATROLLING);
const Symbol UnitStatusIcon::toBaseIcon = {"home", "unitWorking"};
const Symbol UnitStatusIcon::waitingIcon = GetIconForStatus(UnitStatusType::IDLE);

const Symbol& UnitStatusIcon::GetIcon(const ITask* task) {
  static const std::map<std::type_index, const Symbol*> ICONS = {
      {typeid(ChaseTask), &chaseIcon},       {typeid(SolveSceneTask), &onSiteIcon},
      {typeid(AirFlyTask), &onWayIcon},      {typeid(AirFollowTask), &onWayIcon},
      {typeid(RoadMoveTask), &onWayIcon},    {typeid(MapMoveTask), &onWayIcon},
      {typeid(Vector3MoveTask), &onWayIcon}, {typeid(TransportToPOITask), &toBaseIcon},
      {typeid(PatrolTask), &patrolIcon}};
  const auto known = task ? ICONS.find(typeid(*task)) : ICONS.end();
  return known == ICONS.end() ? waitingIcon : *known->second;
}

// At the caller's door a squad is idle, but not free. An engine may be off for water, or fill its tank at a shore.
UnitStatusLook UnitStatusLook::Of(const Unit& unit) {
  const TaskExecuter& executer = unit.GetTaskExecuter();
  const auto* order = executer.Current<SolveSceneTask>();
  if (unit.Status() == UnitStatusType::IDLE && order && order->IsCallRolling())
    return {"phone-in-talk", "text.unitStatus.waitsForCaller"};
  if (FireReactions::FetchesWater(unit))
    return {"water", unit.Status() == UnitStatusType::SOLVING_INCIDENT ? "text.unitStatus.fillsTank"
                                                                       : "text.unitStatus.fetchesWater"};
  return {GetIconForStatus(unit.Status()).icon, "text.unitStatus." + engine::NameOf(unit.Status())};
}

}  // namespace corvantis
