#include "units/command/unitorders.h"

#include <algorithm>

#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"
#include "units/radio/radio.h"
#include "units/tasks/stocktasks.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

// At once, or when its squad has driven off the stage.
void Give(Unit& unit, std::optional<engine::Vector3> leavePosition, std::function<void(Unit&)> order) {
  if (unit.IsImmobilizedByWeather()) return unit.TellOnRadio(RadioLine::IMMOBILIZED_BY_WEATHER);
  if (!unit.TakesOrders() || (unit.atOnsite && !unit.atOnsite->CanInterruptScene(*unit.squad, true)))
    return unit.TellOnRadio(RadioLine::UNABLE);
  if (!unit.atOnsite) return order(unit);
  const auto later = [order = std::move(order), waiting = engine::Ref<Unit>(&unit)] {
    if (waiting && waiting->TakesOrders()) order(*waiting);
  };
  unit.atOnsite->SquadLeave(*unit.squad, later, leavePosition);
}

bool IsOnItsWayTo(const Scene& scene, const Unit& unit) {
  const auto* order = unit.GetTaskExecuter().Current<SolveSceneTask>();
  return order && order->scene == &scene;
}

}  // namespace

UnitOrders::Units UnitOrders::Selected() const { return game_.unitSelection->SelectedUnits(); }

// A scene that any of them could serve takes the whole selection, as a click on it would.
void UnitOrders::SelectedUnitsMove(engine::Vector3 point) {
  const Radio::HandlingUserInput answering(*game_.radio);
  for (const Unit* unit : Selected())
    if (Scene* scene = unit->FindSceneForUnit(point); scene && scene->SendSelectedUnits(false)) return;
  for (Unit* unit : Selected()) MoveUnit(*unit, ToVector3WithoutY(point), true);
}

void UnitOrders::SelectedUnitsQueuedMove(engine::Vector3 point) {
  for (Unit* unit : Selected()) unit->EnqueueMoveTask(ToVector3WithoutY(point));
}

void UnitOrders::SelectedUnitsSirenMove() {
  for (Unit* unit : Selected())
    if (!unit->atOnsite && unit->CanMove()) unit->sirenOn = true;
}

void UnitOrders::SelectedUnitsPatrol() {
  for (Unit* unit : Selected()) unit->EnqueuePatrolTask();
}

void UnitOrders::GoToScene(Scene& scene) {
  const Radio::HandlingUserInput answering(*game_.radio);
  Units units = Selected();
  std::erase_if(units, [&](const Unit* unit) { return IsOnItsWayTo(scene, *unit); });  // or it would turn back first
  MoveUnitsToScene(std::move(units), scene, LXManager::Get("text.aar.aar_the_operator"), true);
}

void UnitOrders::EnqueueScene(Scene& scene) {
  for (Unit* unit : Selected()) unit->EnqueueSolveIncidentTask(scene, false, true);
}

void UnitOrders::MoveUnit(Unit& unit, engine::Vector3 point, bool takeFromDispatcher) {
  Give(unit, point, [=](Unit& ordered) { ordered.MoveToPosition(point, takeFromDispatcher); });
  if (takeFromDispatcher) unit.squad->dispatcherAssignedToPlace = point;
}

void UnitOrders::MoveUnitsToScene(Units units, Scene& scene, const std::string& dispatcher, bool takeFromDispatcher) {
  std::erase_if(units, [&](const Unit* unit) { return unit->atOnsite && unit->atOnsite == scene.onsite; });
  const auto solve = [dispatcher, target = engine::Ref<Scene>(&scene)](Unit& unit) -> std::shared_ptr<ITask> {
    if (!target || target->HasEnded()) return nullptr;
    if (!dispatcher.empty())
      target->incidentScene->AddAarFormat("aar_squad_order_solve", dispatcher, unit.squad->Name, target->ShowedTitle());
    return std::make_shared<SolveSceneTask>(unit, *target);
  };
  EnqueueTask(std::move(units), solve, takeFromDispatcher, true, scene.Position());
}

void UnitOrders::EnqueueTask(Units units, const TaskGenerator& generator, bool takeFromDispatcher, bool abortAllTasks,
                             std::optional<engine::Vector3> leavePosition) {
  const auto order = [=](Unit& unit) {
    if (abortAllTasks) unit.AbortAllTasks();
    if (takeFromDispatcher) unit.TakeFromDispatcher();
    const auto task = generator(unit);
    unit.TryEnqueueTask(task ? task : std::make_shared<WaitTask>(0));  // whose end makes it idle
  };
  for (const auto& unit : units)
    if (unit) Give(*unit, leavePosition, order);
}

}  // namespace corvantis
