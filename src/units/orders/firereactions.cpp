#include "units/orders/firereactions.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "city/district.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "game/gamemanager.h"
#include "simulation/fire/cityfire.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/orders/escapefrombigfiretask.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/orders/extinguishgridfiretask.h"
#include "units/orders/gotopoitask.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis::FireReactions {
namespace {

void Flee(Unit& unit, CityFire& fire) {
  if (!unit.IsAirUnit() && !unit.GetTaskExecuter().Current<EscapeFromBigFireTask>())
    unit.DoFirst(std::make_shared<EscapeFromBigFireTask>(unit, fire));
}

// An engine at work puts out what has only just caught fire around it.
bool CanStay(const Unit& unit, double fire) {
  return fire < BigFireGrid::SpreadingFire() && unit.squad->WaterAmount() > 0 && IsBusyWithFire(unit) &&
         !FetchesWater(unit);
}

// One that is on a stage first comes off it, as its scene burns.
void FeelFire(Unit& unit, CityFire& fire) {
  if (unit.atOnsite || !unit.TakesOrders()) return;
  const double flames = fire.Grid().At(unit.Position()).fire;
  if (flames > 0 && !CanStay(unit, flames)) Flee(unit, fire);
  if (!unit.GetTaskExecuter().HasAnyTask()) FightFireNearby(unit);
}

// Null where nothing burns.
std::shared_ptr<ExtinguishAnyGridFireTask> FightAt(Unit& unit, engine::Vector3 target) {
  CityFire* fire = CityFire::Current();
  const auto fight = fire ? ExtinguishAnyGridFireTask::AtNearestScene(unit, *fire, target) : nullptr;
  if (fight) fight->BeginAt(target);
  return fight;
}

void ReportContained(const std::shared_ptr<District>& district) {
  GameManager::instance->radio->TellInRadioMessageDispatcher(RadioLine::FIRE_CONTAINED, *district->GetDispatcher(),
                                                             district);
}

}  // namespace

void Follow(CityFire& fire) {
  fire.Stepped.Add(&fire, [&fire] {
    for (const auto& unit : std::vector(GameManager::instance->unitList))
      if (unit) FeelFire(*unit, fire);
  });
  fire.Scenes().Contained.Add(&fire, ReportContained);
}

bool FightFireNearby(Unit& unit) {
  CityFire* fire = CityFire::Current();
  if (!fire || !unit.CanExtinguish() || unit.atOnsite || !unit.TakesOrders()) return false;
  if (fire->Grid().GetMaxAdjacentFire(fire->Grid().CellAt(unit.Position())) <= 0) return false;
  unit.TryEnqueueTask(std::make_shared<ExtinguishGridFireTask>(unit, *fire));
  return true;
}

bool AreFlamesAt(engine::Vector3 place) {
  CityFire* fire = CityFire::Current();
  if (!fire) return false;
  const BigFireGrid& grid = fire->Grid();
  const float gap = grid.CellSize() / 2;
  const engine::Vector3 around[] = {{gap, 0, gap}, {gap, 0, -gap}, {-gap, 0, gap}, {-gap, 0, -gap}};
  return std::ranges::any_of(around, [&](engine::Vector3 step) { return grid.At(place + step).isBurning; });
}

std::shared_ptr<ITask> OrderTo(Unit& unit, engine::Vector3 target) {
  const bool fights = unit.CanExtinguish() && AreFlamesAt(target);
  const auto fight = fights ? FightAt(unit, target) : nullptr;
  return fight ? fight : unit.OrderTo(target);
}

void ClearTheWay(Unit& unit, engine::Vector3 target) {
  if (unit.squad->WaterAmount() <= 0 || unit.GetTaskExecuter().Current<FireTask>()) return;
  const auto fight = FightAt(unit, target);
  if (!fight) return;
  fight->owesAnswer = false;
  unit.DoFirst(fight);
}

void DrawWater(Unit& unit) {
  if (unit.squad->IsTankFull() || unit.GetTaskExecuter().move || unit.SquadType() != ObjectType::FIRE) return;
  CityFire* fire = CityFire::Current();
  if (!fire || !fire->Grid().IsWaterAround(fire->Grid().CellAt(unit.Position()))) return;
  unit.squad->AddWater(Config::instance().devConfig.fireParameters->waterRefillAmount *
                       TimeController::GameTimeDelta());
}

bool FetchesWater(const Unit& unit) {
  const TaskExecuter& executer = unit.GetTaskExecuter();
  const auto* atFire = executer.Current<FireTask>();
  return executer.Current<RefillWaterTask>() || (atFire && atFire->IsRefilling());
}

bool IsAtFire(const Unit& unit) {
  return std::ranges::any_of(unit.GetTaskExecuter().AllTasks(),
                             [](const auto& task) { return dynamic_cast<const FireTask*>(task.get()); });
}

bool IsBusyWithFire(const Unit& unit) {
  const TaskExecuter& executer = unit.GetTaskExecuter();
  return executer.Current<ExtinguishAnyGridFireTask>() || executer.Current<ExtinguishGridFireTask>();
}

}  // namespace corvantis::FireReactions
