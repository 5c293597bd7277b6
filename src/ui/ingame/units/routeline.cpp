#include "ui/ingame/units/routeline.h"

#include "engine/graphics/camera.h"
#include "units/movement/movetask.h"
#include "units/tasks/itaskwithdestination.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

bool CameraCanSeePoint(const engine::Camera& camera, engine::Vector3 point) {
  const engine::Vector3 seen = camera.WorldToViewport(point);
  return seen.z > 0 && seen.x >= 0 && seen.x < 1 && seen.y >= 0 && seen.y < 1;
}

bool RouteLine::Follow(const TaskExecuter& executer) {
  MoveTask* move = executer.move && executer.move->drawLine ? executer.move.Get() : nullptr;
  if (!move)
    Hide();
  else if (drawnMove_ != move || !Shorten(executer))
    Draw(executer);
  drawnMove_ = move;
  return move;
}

void RouteLine::Redraw(const TaskExecuter& executer) {
  drawnMove_ = nullptr;
  Follow(executer);
}

void RouteLine::Draw(const TaskExecuter& executer) {
  points_ = executer.move->RouteAhead();
  points_.insert(points_.begin(), executer.Position());
  next_ = 0;
  upToNext_ = 0;
  Show(points_);
}

// The line stays as it is, and only its beginning is hidden. False where the object has left it.
bool RouteLine::Shorten(const TaskExecuter& executer) {
  const auto* leading = dynamic_cast<const ITaskWithDestination*>(executer.move.Get());
  if (points_.size() < 3 || !leading || leading->GetDestination() != points_.back()) return false;
  const engine::Vector3 heading = executer.AttachedToNode();
  for (; points_[next_] != heading; ++next_) {
    if (next_ + 1 == points_.size()) return false;
    upToNext_ += engine::Distance(points_[next_], points_[next_ + 1]);
  }
  SetPassed(upToNext_ - engine::Distance(executer.Position(), heading));
  return true;
}

}  // namespace corvantis
