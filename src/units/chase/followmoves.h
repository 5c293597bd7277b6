// The ways in which a unit keeps behind a moving scene once it has found it.
#pragma once
#include "units/movement/pathmovetask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

class SceneMovement;
class Unit;

// Follows the runner's track from one of its points, also where it grows meanwhile, until it gets to its end.
class MoveOnRunnersPathTask final : public PathMoveTask, public ITaskWithDestination {
 public:
  MoveOnRunnersPathTask(Unit& unit, SceneMovement& runner, size_t start);

  std::optional<engine::Vector3> GetDestination() const override { return route_.back().position; }

 private:
  float GetSpeed() override;
  void OnNewPathNode(const MaybeGraphNode& point) override;
  void ExtendRoute();

  Unit& unit_;  // of the executer's object
  const engine::Ref<SceneMovement> runner_;
  const size_t start_;
};

// Hangs on the runner's bumper for as long as there is one.
class StickToTargetTask final : public MoveTask {
 public:
  StickToTargetTask(Unit& unit, SceneMovement& runner);

  std::vector<engine::Vector3> RouteAhead() const override { return {}; }

 private:
  engine::Routine Move() override;
  void CloseUp();

  Unit& unit_;  // of the executer's object
  const engine::Ref<SceneMovement> runner_;
};

}  // namespace corvantis
