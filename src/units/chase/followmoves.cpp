#include "units/chase/followmoves.h"

#include <cmath>

#include "calendar/timecontroller.h"
#include "units/chase/scenemovement.h"
#include "units/map/unit.h"
#include "units/movement/roadmovetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float STICK_STEP = 1.0f / 12;  // game seconds: a frame at the usual speed
constexpr float GAP_KEPT = 0.75f;        // over such a step

}  // namespace

MoveOnRunnersPathTask::MoveOnRunnersPathTask(Unit& unit, SceneMovement& runner, size_t start)
    : PathMoveTask(unit.GetTaskExecuter()), unit_(unit), runner_(&runner), start_(start) {
  ExtendRoute();
}

void MoveOnRunnersPathTask::ExtendRoute() {
  if (runner_) route_.insert(route_.end(), runner_->track.begin() + start_ + route_.size(), runner_->track.end());
}

float MoveOnRunnersPathTask::GetSpeed() {
  ExtendRoute();
  return unit_.EffectiveSpeed();
}

void MoveOnRunnersPathTask::OnNewPathNode(const MaybeGraphNode& point) { TurnTowards(unit_, *point.node); }

StickToTargetTask::StickToTargetTask(Unit& unit, SceneMovement& runner)
    : MoveTask(unit.GetTaskExecuter()), unit_(unit), runner_(&runner) {
  drawLine = false;
}

engine::Routine StickToTargetTask::Move() {
  while (runner_) {
    CloseUp();
    co_await engine::NextFrame();
  }
}

void StickToTargetTask::CloseUp() {
  const TaskExecuter& ahead = runner_->GetTaskExecuter();
  engine::Vector3 place = ahead.Position();
  place.y = unit_.Position().y;
  const float kept = std::pow(GAP_KEPT, TimeController::GameTimeDelta() / STICK_STEP);
  executer_->SetPosition(engine::Lerp(place, unit_.Position(), kept));
  executer_->AttachToNode(ahead.AttachedToNode());
  unit_.currentRoad = runner_->currentRoad;
  unit_.currentNode = runner_->currentNode;
}

}  // namespace corvantis
