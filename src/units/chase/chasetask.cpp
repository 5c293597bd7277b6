#include "units/chase/chasetask.h"

#include "calendar/timecontroller.h"
#include "catalogue/vehicletype.h"
#include "city/citytilemap.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "core/geo/metricunits.h"
#include "core/math/vectors.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "staff/squad.h"
#include "units/chase/scenemovement.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float LONGER_DISTANCE_TIME = 20, SHORTER_DISTANCE_TIME = 5;  // game seconds between two checks
constexpr float AIR_CAUGHT_RANGE = 0.1f;  // an aircraft brakes from here on, and would never get closer
constexpr float STOP_CHANCE_DISTANCE = 0.5f;
constexpr float AT_ROUTE_POINT_SQUARED = 0.2f;
constexpr float TRAILING_SPEED_SHARE = 0.9f;

void SlowDown(SceneMovement& runner, float kmh) {
  if (Config::instance().devConfig.debuggingConfig->showSpeedReduction)
    engine::LogWarning(engine::Format("Speed : {0} Speed reduced by : {1}",
                                      MetricUnits::ToNormalKmH(runner.GetTaskExecuter().maxSpeed), kmh));
  runner.ChangeMaxSpeed(-MetricUnits::KmH(kmh));
}

}  // namespace

bool StopsRunners(const Unit& unit) {
  return unit.SquadType() == ObjectType::POLICE || unit.SquadType() == ObjectType::ARMY;
}

ChaseTask::ChaseTask(Unit& unit, SceneMovement& runner)
    : MoveTask(unit.GetTaskExecuter()), unit_(unit), runner_(&runner), follow_(unit, runner) {
  drawLine = false;
}

engine::Routine ChaseTask::Move() {
  co_await Pursue();
  follow_.StopMoving();
  RestoreSpeed();
  if (!pathFailed_) co_await PullUp();
  LetGo();
}

engine::Routine ChaseTask::Pursue() {
  for (float wait = 0; runner_->OnMove(); wait -= TimeController::GameTimeDelta()) {
    pathFailed_ = !follow_.Step();
    if (pathFailed_) co_return;
    if (wait <= 0) {
      wait = TimeToNextCheck();
      Check();
    }
    ShowPursuit();
    co_await engine::NextFrame();
  }
}

// Another unit may have stopped it, far ahead of this one.
engine::Routine ChaseTask::PullUp() {
  const engine::Vector3 place = runner_->GetScene().Position();
  if (!unit_.IsAirUnit() && (follow_.IsAttached() || Gap() <= CAUGHT_RANGE))
    lastMetres_ = std::make_shared<Vector3MoveTask>(*executer_, std::vector{place});
  else
    lastMetres_ = unit_.GetMoveTask(place, true);
  unit_.sirenOn = true;
  unit_.SetStatus(Gap() > STOP_CHANCE_DISTANCE ? UnitStatusType::GOING_TO_INCIDENT : UnitStatusType::CHASING);
  co_await lastMetres_->Execute();
  pathFailed_ = lastMetres_->PathFailed();
}

// The end of each leg has made the unit idle.
void ChaseTask::ShowPursuit() {
  unit_.sirenOn = true;
  unit_.SetStatus(UnitStatusType::CHASING);
}

float ChaseTask::TimeToNextCheck() const {
  const float cityWidth = GameManager::instance->cityTileMap->grid.WorldSize().x;
  return Gap() >= cityWidth / 2 ? LONGER_DISTANCE_TIME : SHORTER_DISTANCE_TIME;
}

float ChaseTask::Gap() const { return ToVector2WithoutY(unit_.Position() - runner_->GetScene().Position()).Length(); }

bool ChaseTask::IsInContact() const {
  return Gap() <= (unit_.IsAirUnit() ? AIR_CAUGHT_RANGE : CAUGHT_RANGE) ||
         executer_->AttachedToNode() == runner_->GetTaskExecuter().AttachedToNode();
}

void ChaseTask::Check() {
  RestoreSpeed();
  if (IsInContact()) {
    if (!std::exchange(hasCaughtUp_, true)) runner_->AddPursuer();
    if (MayPress()) Press();
    StayBehind();
  } else if (Gap() <= STOP_CHANCE_DISTANCE) {
    runner_->CheckIfStop();
  }
  follow_.UpdateTask();
}

bool ChaseTask::MayPress() const {
  const Scene& scene = runner_->GetScene();
  return (StopsRunners(unit_) || scene.playerReacted) && !scene.incidentScene->scripted;
}

void ChaseTask::Press() {
  const TaskExecuter& ahead = runner_->GetTaskExecuter();
  const int limit = Config::instance().devConfig.optimizationConfig->maxChaseTaskAdvanced;
  if (ahead.maxSpeed < 0 || countAdvanced >= limit) {
    countAdvanced -= wasAdvanced_;
    return runner_->StopMoving();
  }
  wasAdvanced_ = true;
  ++countAdvanced;
  if (executer_->speed >= ahead.speed) {
    follow_.AttachToTarget();
    runner_->isPoliceOnIncident = true;
  }
  // On a long straight it only pulls away; but one that stands would never get to the next bend.
  if ((ahead.Position() - ahead.AttachedToNode()).SquaredLength() < AT_ROUTE_POINT_SQUARED || ahead.speed == 0)
    SlowDown(*runner_, unit_.squad->GetVehicleType()->chaseProficiency);
}

void ChaseTask::StayBehind() {
  const float topSpeed = runner_->GetTaskExecuter().maxSpeed;
  if (topSpeed > 0 && topSpeed <= executer_->maxSpeed && !follow_.IsAttached())
    baseUnitMaxSpeed_ = std::exchange(executer_->maxSpeed, TRAILING_SPEED_SHARE * topSpeed);
}

void ChaseTask::RestoreSpeed() {
  if (const auto own = std::exchange(baseUnitMaxSpeed_, std::nullopt)) executer_->maxSpeed = *own;
}

void ChaseTask::LetGo() {
  if (std::exchange(hasCaughtUp_, false) && runner_) runner_->RemovePursuer();
}

bool ChaseTask::CheckExecutionConditions() {
  const bool hasTarget = runner_ && !runner_->GetScene().HasEnded();
  if (!hasTarget) Abort();
  return hasTarget && MoveTask::CheckExecutionConditions();
}

void ChaseTask::Abort() {
  LetGo();
  if (!executer_) return;
  RestoreSpeed();
  if (lastMetres_)
    lastMetres_->Abort();
  else
    follow_.StopMoving();
  MoveTask::Abort();
}

}  // namespace corvantis
