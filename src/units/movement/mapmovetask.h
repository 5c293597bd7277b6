#pragma once
#include <memory>

#include "units/movement/pathmovetask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

struct Path;

// Asks the Seeker of the executer's object for a route over the roads, and follows it. One that begins between duties
// is ten times as fast.
class MapMoveTask : public PathMoveTask, public ITaskWithDestination {
 public:
  // With `exactPosition` it leaves the road for the last metres.
  MapMoveTask(TaskExecuter& executer, engine::Vector3 target, bool exactPosition);

  void TaskStarted() override;
  bool PathFailed() const override { return pathFailed_; }
  std::optional<engine::Vector3> GetDestination() const override;

  // For a target that moves: asks for a way there while it drives on. False where it has none to replace yet, or has
  // asked a moment ago and the target is no farther away than then.
  bool SearchForNewPath(engine::Vector3 target);

  std::shared_ptr<const Path> way;  // where it is known already

 protected:
  engine::Routine Move() override;
  void Leave() override;
  float GetSpeed() final;
  virtual float TravelDistance();
  // May change the route; false refuses it.
  virtual bool Accept(Route& route);
  virtual void OnTargetReached();

  engine::Vector3 target_;

 private:
  std::shared_ptr<const Path> Seek(engine::Vector3 target) const;
  void Trim(Route& route) const;
  void TakeNewPath();

  const bool exactPosition_;
  bool pathFailed_ = false;
  float speedFactor_ = 1;
  std::shared_ptr<const Path> newPath_;  // asked for last
  double askedAt_ = 0;                   // real seconds
  float lastDistance_ = 0;
};

}  // namespace corvantis
