#include "units/command/unitorders.h"

#include <algorithm>

#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "engine/scene/world.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "map/paths/path.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/movement/roadmovetask.h"
#include "units/orders/solvescenetask.h"
#include "units/orders/unitsonway.h"
#include "units/radio/radio.h"
#include "units/tasks/stocktasks.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

using Order = std::function<void(Unit&)>;

std::string NameOfPlayer() { return LXManager::Get("text.aar.aar_the_operator"); }

bool IsOnDuty() { return GameManager::instance->gameMode == GameMode::DUTY; }

// If not, it says why.
bool CanFollow(Unit& unit, bool leavesStage) {
  if (unit.TakesOrders()) return !leavesStage || !unit.atOnsite || unit.atOnsite->CanInterruptScene(*unit.squad, true);
  unit.IsImmobilizedByWeather() ? unit.TellOnRadio(RadioLine::IMMOBILIZED_BY_WEATHER)
                                : unit.Refuse(Refusal::NEEDED_HERE);
  return false;
}

// In place of all that it has to do: at once, or when its squad has driven off the stage. What is queued until then
// comes after it.
void Follow(Unit& unit, std::optional<engine::Vector3> leavePosition, const Order& order) {
  unit.AnswerWithStatus();
  if (!unit.atOnsite) return order(unit);
  unit.GetTaskExecuter().TakeQueue();
  const auto later = [order, waiting = engine::Ref<Unit>(&unit)] {
    if (!waiting || !waiting->TakesOrders()) return;
    const auto queuedSince = waiting->GetTaskExecuter().TakeQueue();
    order(*waiting);
    for (const auto& task : queuedSince) waiting->TryEnqueueTask(task);
  };
  unit.atOnsite->SquadLeave(*unit.squad, later, leavePosition);
}

bool HasSomethingToLose(const Unit& unit) {
  const ITask* task = unit.CurrentTask();
  return unit.GetTaskExecuter().HasAnyTask() && !(task && task->GivesWay());
}

// The unit is selected again, if the player has selected nobody else since.
void Refuse(Unit& unit, const UnitOrders::Units& wereSelected) {
  unit.Refuse(Refusal::NO_ROAD);
  UnitSelection& selection = *GameManager::instance->unitSelection;
  const auto wasSelected = [&](const engine::Ref<Unit>& one) { return std::ranges::count(wereSelected, one) > 0; };
  if (wasSelected(&unit) && std::ranges::all_of(selection.SelectedUnits(), wasSelected))
    selection.SelectUnitWithoutDeselect(unit);
}

bool LeadsNear(const Path& way, engine::Vector3 place) {
  return !way.vectorPath.empty() && IsNearEnough(way.vectorPath.back(), place);
}

// Until a way is found it goes on with what it has to do. The player may take it from its dispatcher meanwhile.
engine::Routine FollowIfWayLeads(Unit& unit, engine::Vector3 place, bool byPlayer, Order order) {
  const bool byDispatcher = !byPlayer && unit.ControlledByDispatcher();
  const auto tasks = unit.GetTaskExecuter().AllTasks();
  const auto selected = GameManager::instance->unitSelection->SelectedUnits();
  const auto way = unit.GetMovePath(place);
  while (!way->isDone) co_await engine::NextFrame();
  if (!IsOnDuty() || (byDispatcher && !unit.ControlledByDispatcher())) co_return;

  std::optional<Radio::HandlingUserInput> answering;
  if (byPlayer) answering.emplace(*GameManager::instance->radio);
  if (!LeadsNear(*way, place)) {
    unit.hasRefusedDispatcher = byDispatcher;
    co_return byPlayer ? Refuse(unit, selected) : unit.Refuse(Refusal::NO_ROAD);
  }
  if (!CanFollow(unit, true)) co_return;
  auto queuedSince = unit.GetTaskExecuter().TakeQueue();
  std::erase_if(queuedSince, [&](const auto& task) { return std::ranges::count(tasks, task) > 0; });
  Follow(unit, place, order);
  for (const auto& task : queuedSince) unit.TryEnqueueTask(task);
}

bool Give(Unit& unit, std::optional<UnitOrders::Destination> destination, bool byPlayer, const Order& order) {
  if (!CanFollow(unit, true)) return false;
  unit.StopRoutine(std::exchange(unit.orderInDoubt, 0));
  unit.hasRefusedDispatcher = false;
  if (IsOnDuty() && destination && destination->needsRoad && HasSomethingToLose(unit))
    unit.orderInDoubt = unit.StartRoutine(FollowIfWayLeads(unit, destination->place, byPlayer, order));
  else
    Follow(unit, destination ? std::optional(destination->place) : std::nullopt, order);
  return true;
}

// It has its place among the orders from the beginning, so that those which follow come after it.
engine::Routine StayQueuedIfWayLeads(Unit& unit, engine::Vector3 place, std::shared_ptr<ITask> task) {
  const auto way = unit.GetMovePath(place);
  while (!way->isDone) co_await engine::NextFrame();
  if (!IsOnDuty()) co_return;
  const Radio::HandlingUserInput answering(*GameManager::instance->radio);
  if (LeadsNear(*way, place)) co_return unit.TellOnRadio(RadioLine::ROGER);
  for (const auto& queued : unit.GetTaskExecuter().TakeQueue())
    if (queued != task) unit.TryEnqueueTask(queued);
  unit.Refuse(Refusal::NO_ROAD);
}

// Behind what it has to do, also on a stage.
bool Queue(Unit& unit, std::optional<UnitOrders::Destination> destination, const Order& order) {
  if (!CanFollow(unit, false)) return false;
  const bool isInDoubt = IsOnDuty() && destination && destination->needsRoad && HasSomethingToLose(unit);
  if (!isInDoubt && HasSomethingToLose(unit)) unit.TellOnRadio(RadioLine::ROGER);
  unit.TakeFromDispatcher();
  const auto before = unit.GetTaskExecuter().AllTasks();
  order(unit);
  const auto tasks = unit.GetTaskExecuter().AllTasks();
  if (isInDoubt && tasks != before) unit.StartRoutine(StayQueuedIfWayLeads(unit, destination->place, tasks.back()));
  return true;
}

// The report of the scene that it doesn't reach tells where it went instead.
void ReportSentOn(Unit& unit, const Scene& next) {
  const auto* order = unit.GetTaskExecuter().Current<SolveSceneTask>();
  if (!order || !LeaveUnitsOnWay(order->scene, unit)) return;
  order->scene->incidentScene->AddAarFormat("aar_squad_sent_on", unit.squad->Name, next.ShowedTitle());
  order->scene->InteractionTriggered();
}

// One that drives off can be called back.
bool IsAt(const Scene& scene, const Unit& unit) {
  return unit.atOnsite && unit.atOnsite == scene.onsite && !unit.atOnsite->IsDrivingOff(*unit.squad);
}

bool LeadsTo(const Scene& scene, const ITask* task) {
  const auto* order = dynamic_cast<const SolveSceneTask*>(task);
  return order && order->scene == &scene;
}

}  // namespace

bool UnitOrders::IsInDoubt(const Unit& unit) { return engine::World::Current().routines.Running(unit.orderInDoubt); }

UnitOrders::Units UnitOrders::Selected() const { return game_.unitSelection->SelectedUnits(); }

Scene* UnitOrders::SceneNear(engine::Vector3 point) const {
  for (const Unit* unit : Selected())
    if (Scene* scene = unit->FindSceneForUnit(point)) return scene;
  return nullptr;
}

// A scene takes the whole selection, as a click on it would.
void UnitOrders::SelectedUnitsMove(engine::Vector3 point) {
  if (Scene* scene = SceneNear(point); scene && !scene->SendSelectedUnits(false).empty()) return;
  Move(Selected(), point, false);
}

void UnitOrders::SelectedUnitsQueuedMove(engine::Vector3 point) { Move(Selected(), point, true); }

void UnitOrders::Move(const Units& units, engine::Vector3 point, bool queued) {
  const Radio::HandlingUserInput answering(*game_.radio);
  const engine::Vector3 ground = ToVector3WithoutY(point);
  for (Unit* unit : units)
    if (queued)
      Queue(*unit, Destination{unit->StopNear(ground)}, [ground](Unit& ordered) { ordered.EnqueueMoveTask(ground); });
    else
      MoveUnit(*unit, ground, true);
}

void UnitOrders::SelectedUnitsSirenMove() {
  for (Unit* unit : Selected())
    if (!unit->atOnsite && unit->CanMove()) unit->sirenOn = true;
}

void UnitOrders::SelectedUnitsPatrol() {
  for (Unit* unit : Selected()) unit->EnqueuePatrolTask();
}

UnitOrders::Units UnitOrders::GoToScene(Units units, Scene& scene) {
  Units following;
  for (const auto& unit : units) {
    const bool isThere = IsAt(scene, *unit);
    if (isThere) scene.onsite->SquadStay(*unit->squad);
    // Or who is on its way would turn back first.
    if (isThere || (!unit->atOnsite && LeadsTo(scene, unit->CurrentTask()))) following.push_back(unit);
  }
  std::erase_if(units, [&](const auto& unit) { return std::ranges::count(following, unit) > 0; });
  const Units sent = MoveUnitsToScene(std::move(units), scene, NameOfPlayer(), true);
  following.insert(following.end(), sent.begin(), sent.end());
  return following;
}

UnitOrders::Units UnitOrders::EnqueueScene(const Units& units, Scene& scene) {
  Units following = units;
  std::erase_if(following, [&scene](Unit* unit) {
    const auto tasks = unit->GetTaskExecuter().AllTasks();
    const bool leadsThere = !tasks.empty() && LeadsTo(scene, tasks.back().get());
    const auto solve = [&scene](Unit& ordered) {
      ordered.TryEnqueueTask(std::make_shared<SolveSceneTask>(ordered, scene, true, NameOfPlayer()));
    };
    return !leadsThere && !Queue(*unit, Destination{scene.Position(), NeedsRoadTo(scene)}, solve);
  });
  return following;
}

void UnitOrders::MoveUnit(Unit& unit, engine::Vector3 point, bool takeFromDispatcher) {
  Give(unit, Destination{unit.StopNear(point)}, takeFromDispatcher, [=](Unit& ordered) {
    if (takeFromDispatcher) ordered.squad->dispatcherAssignedToPlace = point;
    ordered.MoveToPosition(point, takeFromDispatcher);
  });
}

UnitOrders::Units UnitOrders::MoveUnitsToScene(Units units, Scene& scene, const std::string& dispatcher,
                                               bool takeFromDispatcher) {
  std::erase_if(units, [&](const Unit* unit) { return IsAt(scene, *unit); });
  const auto solve = [dispatcher, target = engine::Ref<Scene>(&scene)](Unit& unit) {
    return target && !target->HasEnded() ? std::make_shared<SolveSceneTask>(unit, *target, true, dispatcher) : nullptr;
  };
  return EnqueueTask(units, solve, takeFromDispatcher, true, Destination{scene.Position(), NeedsRoadTo(scene), &scene});
}

UnitOrders::Units UnitOrders::EnqueueTask(const Units& units, const TaskGenerator& generator, bool takeFromDispatcher,
                                          bool abortAllTasks, std::optional<Destination> destination) {
  const Order order = [=](Unit& unit) {
    if (abortAllTasks && destination && destination->scene) ReportSentOn(unit, *destination->scene);
    if (abortAllTasks) unit.AbortAllTasks();
    if (takeFromDispatcher) unit.TakeFromDispatcher();
    const auto task = generator(unit);
    unit.TryEnqueueTask(task ? task : std::make_shared<WaitTask>(0));  // whose end makes it idle
  };
  Units following = units;
  std::erase_if(following, [&](Unit* unit) {
    return !unit || !(abortAllTasks ? Give(*unit, destination, takeFromDispatcher, order) : Queue(*unit, {}, order));
  });
  return following;
}

}  // namespace corvantis
