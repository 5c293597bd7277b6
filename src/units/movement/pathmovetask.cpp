#include "units/movement/pathmovetask.h"

#include <algorithm>

#include "units/tasks/taskexecuter.h"

namespace corvantis {

void PathMoveTask::UpdatePath(const Route& route) {
  Route merged;
  auto shared = route.end();
  if (route.size() > 1 && current_ < route_.size()) {
    for (size_t i = current_ + 1; i-- > 0 && (shared = std::ranges::find(route, route_[i])) == route.end();)
      merged.push_back(route_[i]);
  }
  merged.insert(merged.end(), shared, route.end());
  route_ = shared == route.end() ? route : merged;
  current_ = 0;
}

std::vector<engine::Vector3> PathMoveTask::RouteAhead() const {
  std::vector<engine::Vector3> points;
  for (size_t i = current_; i < route_.size(); ++i) points.push_back(route_[i].position);
  return points;
}

engine::Routine PathMoveTask::Move() {
  while (Advance(GetSpeed())) co_await engine::NextFrame();
}

float PathMoveTask::GetSpeed() { return executer_->EffectiveSpeed(); }

// False once the last point is reached.
bool PathMoveTask::Advance(float distance) {
  TaskExecuter& mover = *executer_;
  while (current_ < route_.size()) {
    const engine::Vector3 target = route_[current_].position;
    mover.AttachToNode(target);
    const float gap = engine::Distance(mover.Position(), target);
    if (distance > 0) mover.SetPosition(engine::MoveTowards(mover.Position(), target, distance));
    if (distance < gap && !mover.IsNearTarget(target)) return true;
    distance -= gap;
    if (++current_ < route_.size()) OnNewPathNode(route_[current_]);
  }
  return false;
}

Vector3MoveTask::Vector3MoveTask(TaskExecuter& executer, const std::vector<engine::Vector3>& points)
    : PathMoveTask(executer) {
  drawLine = false;
  for (const engine::Vector3& point : points) route_.push_back({point});
}

}  // namespace corvantis
