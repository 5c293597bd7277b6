#include "ui/ingame/units/unitstatuslook.h"

#include <map>
#include <typeindex>

#include "duty/gamemanager.h"
#include "model/assets/unitlook.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "simulation/unitsweatherpenalty.h"
#include "staff/squad.h"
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
namespace {

// Who isn't held up by what falls or blows just now has been buried by it.
std::string SymbolOfWeather(const Unit& unit) {
  using enum IncidentTagType;
  const GameManager& game = *GameManager::instance;
  const IncidentTagType weather =
      game.weather ? UnitsWeatherPenalty::HoldsUp(*game.weather, game.currentWeatherTime, *unit.squad->GetVehicleType())
                   : None;
  return GetDisabledIcon(weather == None ? Snow : weather).icon;
}

// Who takes somebody away is on another errand, or on none.
bool IsDiverted(const Unit& unit) {
  using enum UnitStatusType;
  const UnitStatusType status = unit.Status();
  return !unit.squad->Passengers().empty() && (status == IDLE || status == GOING || status == GOING_TO_INCIDENT);
}

}  // namespace

bool HasNothingToDoOnSite(const Unit& unit) {
  const auto* order = unit.GetTaskExecuter().Current<SolveSceneTask>();
  if (order && order->IsWaitingForCall()) return true;
  const SquadObject* vehicle = unit.atOnsite ? unit.atOnsite->FindSquad(*unit.squad) : nullptr;
  return vehicle && vehicle->DoingNothing();
}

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

UnitStatusLook UnitStatusLook::Of(const Unit& unit) {
  const auto look = [](std::string icon, const std::string& name) {
    return UnitStatusLook{std::move(icon), "text.unitStatus." + name};
  };
  if (FireReactions::IsFetchingWater(unit)) return look("water", "forWater");
  const Squad& squad = *unit.squad;
  if (unit.Status() == UnitStatusType::GOING_TO_BASE) {
    if (squad.HasInjuredInVehicle()) return look("hospital-building", "toHospital");
    if (squad.HasSuspectsInVehicle()) return look("lock", "toJail");
    return squad.Type() == ObjectType::FIRE && !squad.IsTankFull() ? look("water", "forWater")
                                                                   : look("home", "GOING_TO_BASE");
  }
  if (unit.Status() == UnitStatusType::SOLVING_INCIDENT && HasNothingToDoOnSite(unit))
    return look("dots-horizontal", "waitingOnSite");
  if (IsEscorting(unit)) return look(GetIconForStatus(UnitStatusType::GOING_TO_INCIDENT).icon, "escorting");
  if (unit.IsImmobilizedByWeather()) return look(SymbolOfWeather(unit), "heldByWeather");
  const std::string icon = GetIconForStatus(unit.Status()).icon;
  if (IsDiverted(unit)) return look(icon, squad.CanArrest() ? "suspectAboard" : "patientAboard");
  return look(icon, engine::NameOf(unit.Status()));
}

}  // namespace corvantis
