#include "units/orders/firereactions.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/geo/metricunits.h"
#include "duty/gamemanager.h"
#include "incidents/map/isceneinteraction.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "simulation/fire/cityfire.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/orders/escapefrombigfiretask.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/orders/extinguishgridfiretask.h"
#include "units/orders/gotopoitask.h"
#include "units/orders/solvescenetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis::FireReactions {
namespace {

constexpr float ENOUGH_FOR_A_FIRE = 0.5f, AS_GOOD_AS_FULL = 0.9f;  // of the tank
constexpr float NEARBY_METRES = 2000;

bool WaitsForAnEngine(const Scene& scene) {
  return !scene.HasEnded() && scene.sceneInteraction->IsSolvable() &&
         HasAll(scene.onsite->PoliceFireMedicNeed(), SceneType::FIRE);
}

void Flee(Unit& unit, CityFire& fire) {
  const TaskExecuter& executer = unit.GetTaskExecuter();
  if (unit.IsAirUnit() || executer.Current<EscapeFromBigFireTask>()) return;
  const auto* work = executer.Current<ExtinguishAnyGridFireTask>();
  const auto escape = std::make_shared<EscapeFromBigFireTask>(unit, fire, work ? work->FireScene() : nullptr);
  if (const auto* order = executer.Current<SolveSceneTask>()) escape->ordered.push_back(order->scene);
  std::ranges::copy(ScenesAhead(unit), std::back_inserter(escape->ordered));
  unit.AbortAllTasks();
  unit.TryEnqueueTask(escape);
}

}  // namespace

// One that is on a stage first comes off it, as its scene burns.
void FeelFire(Unit& unit, CityFire& fire) {
  if (unit.atOnsite || !unit.TakesOrders()) return;
  if (fire.Grid().At(unit.Position()).fire > 0) Flee(unit, fire);
  if (!unit.GetTaskExecuter().HasAnyTask()) FightFireNearby(unit);
}

bool FightFireNearby(Unit& unit) {
  CityFire* fire = CityFire::Current();
  if (!fire || !unit.CanExtinguish() || unit.atOnsite || !unit.TakesOrders()) return false;
  if (fire->Grid().GetMaxAdjacentFire(fire->Grid().CellAt(unit.Position())) <= 0) return false;
  unit.TryEnqueueTask(std::make_shared<ExtinguishGridFireTask>(unit, *fire));
  return true;
}

void DrawWater(Unit& unit) {
  if (unit.squad->IsTankFull() || unit.GetTaskExecuter().move || unit.SquadType() != ObjectType::FIRE) return;
  CityFire* fire = CityFire::Current();
  if (!fire || !fire->Grid().IsWaterAround(fire->Grid().CellAt(unit.Position()))) return;
  unit.squad->AddWater(Config::instance().devConfig.fireParameters->waterRefillAmount *
                       TimeController::GameTimeDelta());
}

bool IsBusyWithFire(const Unit& unit) { return unit.GetTaskExecuter().Current<FireTask>() != nullptr; }

bool IsFetchingWater(const Unit& unit) {
  const TaskExecuter& executer = unit.GetTaskExecuter();
  const auto* fight = executer.Current<FireTask>();
  return fight ? fight->IsRefilling() : executer.Current<RefillWaterTask>() != nullptr;
}

bool NeedsWater(const Unit& unit) {
  const Squad& squad = *unit.squad;
  if (unit.SquadType() != ObjectType::FIRE || squad.WaterAmount() >= squad.WaterCapacity() * AS_GOOD_AS_FULL)
    return false;
  return squad.WaterAmount() < squad.WaterCapacity() * ENOUGH_FOR_A_FIRE ||
         std::ranges::none_of(GameManager::instance->sceneList, [&](const Scene* scene) {
           return WaitsForAnEngine(*scene) &&
                  Distance(scene->Position(), unit.Position()) < MetricUnits::M(NEARBY_METRES);
         });
}

void RefillIfNeeded(Unit& unit) {
  if (NeedsWater(unit) && !unit.GetTaskExecuter().IsNextTaskOfType<RefillWaterTask>())
    unit.TryEnqueueTask(std::make_shared<RefillWaterTask>(unit));
}

}  // namespace corvantis::FireReactions
