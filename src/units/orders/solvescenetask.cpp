#include "units/orders/solvescenetask.h"

#include "calls/conversation.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/isceneinteraction.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenemovement.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "units/chase/chasetask.h"
#include "units/map/unit.h"
#include "units/movement/roadmovetask.h"
#include "units/orders/firereactions.h"
#include "units/orders/gotopoitask.h"
#include "units/orders/unitsonway.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr std::string_view BACKUP_INCIDENT = "c_op_backup";  // lies outside the city, maybe far from its roads

// From there the crew walks. On a divided road the way to a place just behind a unit is long.
bool IsWithinWalk(const Unit& unit, const Scene& scene) {
  constexpr float WALK = 0.12f;
  return !SceneMovement::IsOnMove(scene) && Distance(unit.Position(), scene.Position()) < WALK;
}

std::shared_ptr<MoveTask> MoveToScene(Unit& unit, const Scene& scene) {
  if (SceneMovement::IsOnMove(scene)) return std::make_shared<ChaseTask>(unit, *SceneMovement::Of(scene));
  return unit.GetMoveTask(scene.Position(), true);
}

}  // namespace

std::vector<Scene*> ScenesAhead(const Unit& unit) {
  std::vector<Scene*> scenes;
  const TaskExecuter& executer = unit.GetTaskExecuter();
  if (!executer.HasTasksQueued()) return scenes;
  for (const auto& task : executer.AllTasks())
    if (const auto* order = dynamic_cast<const SolveSceneTask*>(task.get()); order && order != executer.CurrentTask())
      scenes.push_back(order->scene);
  return scenes;
}

bool IsEscorting(const Unit& unit) {
  const auto* order = unit.GetTaskExecuter().Current<SolveSceneTask>();
  return unit.Status() == UnitStatusType::CHASING && order && order->scene && SceneMovement::IsLed(*order->scene);
}

SolveSceneTask::SolveSceneTask(Unit& unit, Scene& target, bool moveToIncidentBeforeSolving, std::string sentBy)
    : scene(&target),
      unit_(unit),
      moveToIncidentBeforeSolving_(moveToIncidentBeforeSolving),
      sentBy_(std::move(sentBy)) {}

std::optional<engine::Vector3> SolveSceneTask::GetDestination() const {
  return IsSceneOpen() ? std::optional(scene->Position()) : std::nullopt;
}

bool SolveSceneTask::IsSceneOpen() const {
  return scene && !scene->HasEnded() && scene->onsite && !scene->onsite->HasEnded();
}

bool SolveSceneTask::IsCallRolling() const {
  const auto& conversation = scene->incidentInstance->conversation;
  return conversation && conversation->rolling;
}

void SolveSceneTask::TaskStarted() {
  if (!IsSceneOpen()) return;
  scene->spoted = true;
  ReportSent(*scene, unit_, sentBy_);
  JoinUnitsOnWay(*scene, unit_);
}

bool SolveSceneTask::CheckExecutionConditions() { return !move_ || IsSceneOpen(); }

engine::Routine SolveSceneTask::Execute() {
  if (!IsSceneOpen() || !scene->sceneInteraction->IsSolvable()) co_return;
  unit_.sirenOn = true;
  if (moveToIncidentBeforeSolving_) co_await Drive();
  if (stopped_) co_return;
  isWaitingForCall_ = IsSceneOpen() && IsCallRolling();
  LeaveUnitsOnWay(scene, unit_);
  if (const auto& conversation = scene->incidentInstance->conversation) conversation->canTriggerOnArrive = true;
  if (isWaitingForCall_) unit_.SetStatus(UnitStatusType::SOLVING_INCIDENT);
  while (IsSceneOpen() && IsCallRolling()) co_await engine::NextFrame();
  if (std::exchange(isWaitingForCall_, false)) unit_.OnStatusChanged(unit_.Status());
  if (!IsSceneOpen()) co_return;
  if (std::ssize(scene->onsite->squads) > Config::instance().devConfig.game->OnSiteUnitLimit)
    unit_.TellOnRadio(RadioLine::TOO_MANY_UNITS_ON_SITE);
  else
    co_await Work();
}

engine::Routine SolveSceneTask::Drive() {
  unit_.squad->isInBase = false;
  if (IsWithinWalk(unit_, *scene)) co_return;
  const auto move = move_ = MoveToScene(unit_, *scene);
  if (auto* onRoads = dynamic_cast<RoadMoveTask*>(move.get()))
    onRoads->checkLastNodeDistance = scene->GetIncidentId() != BACKUP_INCIDENT;
  unit_.SetStatus(UnitStatusType::GOING_TO_INCIDENT);
  co_await move->Execute();
  if (move->PathFailed()) Abort();
  move_ = nullptr;
}

engine::Routine SolveSceneTask::Work() {
  const engine::Ref<OnsiteScene> stage = scene->onsite;
  unit_.solvingScene = scene;
  unit_.SetStatus(UnitStatusType::SOLVING_INCIDENT);
  scene->InteractionTriggered();
  stage->SquadEnter(unit_.squad, unit_);
  const bool digsItselfOut = unit_.IsImmobilizedByWeather();
  const auto isOpen = [&] { return stage && !stage->HasEnded(); };
  while (isOpen() && unit_.atOnsite == stage) co_await engine::NextFrame();
  if (stopped_) co_return;
  if (!isOpen() && !digsItselfOut) unit_.TellOnRadio(RadioLine::RESOLVED);
  FireReactions::RefillIfNeeded(unit_);
  unit_.GetTaskExecuter().OnTaskFinished();
}

// Still on the road: the scene has ended.
void SolveSceneTask::TaskEnded() {
  const bool hasEscaped = scene && scene->incidentScene->hasEscaped;
  if (move_) unit_.TellOnRadio(hasEscaped ? RadioLine::SUSPECT_ESCAPED : RadioLine::ORDER_CANCELLED);
  Stop();
}

void SolveSceneTask::Abort() {
  if (LeaveUnitsOnWay(scene, unit_) && !unit_.IsDestroyed()) {
    scene->incidentScene->AddAarFormat(unit_.IsImmobilized() ? "aar_squad_stuck" : "aar_squad_cancelled",
                                       unit_.squad->Name, scene->ShowedTitle());
    scene->InteractionTriggered();
  }
  Stop();
}

void SolveSceneTask::Stop() {
  if (std::exchange(stopped_, true)) return;
  if (const auto move = std::exchange(move_, nullptr)) move->Abort();
  LeaveUnitsOnWay(scene, unit_);
  if (std::exchange(isWaitingForCall_, false) && scene) scene->unitsOnWayChanged(unit_.SquadType());
  unit_.solvingScene = nullptr;
}

}  // namespace corvantis
