#include "units/chase/cityfollowtask.h"

#include <algorithm>

#include "units/chase/followmoves.h"
#include "units/chase/scenemovement.h"
#include "units/map/airfollower.h"
#include "units/movement/airfollowtask.h"
#include "units/movement/roadmovetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

CityFollowTask::CityFollowTask(Unit& unit, SceneMovement& runner) : unit_(unit), runner_(&runner) {}

bool CityFollowTask::Step() {
  if (!moving_ || moving_->Done()) StartMoving();
  moving_->Step();
  return !move_->PathFailed();
}

void CityFollowTask::StartMoving() {
  if (auto* aircraft = dynamic_cast<AirFollower*>(&unit_)) {
    const auto place = [runner = runner_] {
      if (!runner) return engine::Vector3();
      // One that stands never gets to the point ahead.
      const TaskExecuter& ahead = runner->GetTaskExecuter();
      return ahead.speed > 0 ? ahead.AttachedToNode() : ahead.Position();
    };
    Start(std::make_shared<AirFollowTask>(*aircraft, place));
  } else if (!TryJoinTrack()) {
    Start(unit_.GetMoveTask(runner_->GetTaskExecuter().AttachedToNode(), false));
  }
}

bool CityFollowTask::TryJoinTrack() {
  const auto& track = runner_->track;
  const auto point = std::ranges::find(track, unit_.GetTaskExecuter().AttachedToNode(), &MaybeGraphNode::position);
  if (point == track.end()) return false;
  Start(std::make_shared<MoveOnRunnersPathTask>(unit_, *runner_, point - track.begin()));
  return true;
}

void CityFollowTask::UpdateTask() {
  auto* onRoads = dynamic_cast<RoadMoveTask*>(move_.get());
  if (onRoads && !TryJoinTrack()) onRoads->SearchForNewPath(runner_->GetTaskExecuter().AttachedToNode());
}

void CityFollowTask::AttachToTarget() {
  if (!IsAttached() && !unit_.IsAirUnit()) Start(std::make_shared<StickToTargetTask>(unit_, *runner_));
}

bool CityFollowTask::IsAttached() const { return dynamic_cast<StickToTargetTask*>(move_.get()) != nullptr; }

void CityFollowTask::Start(std::shared_ptr<MoveTask> move) {
  StopMoving();
  moving_ = move->Execute();
  move_ = std::move(move);
}

void CityFollowTask::StopMoving() {
  if (moving_ && !moving_->Done()) move_->Abort();
}

}  // namespace corvantis
