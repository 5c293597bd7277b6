#pragma once
#include <memory>
#include <optional>

#include "engine/base/ref.h"
#include "engine/base/routine.h"

namespace corvantis {

class MoveTask;
class SceneMovement;
class Unit;

// The driving of a chase, which steps it: towards the runner, then along its track, then on its bumper.
class CityFollowTask {
 public:
  CityFollowTask(Unit& unit, SceneMovement& runner);

  // Once a frame, while there is a runner. False where no way leads to it.
  bool Step();
  // Takes up the runner's track, or else asks for a route to where it is now.
  void UpdateTask();
  void AttachToTarget();  // aircraft fly on after it
  bool IsAttached() const;
  void StopMoving();

 private:
  void StartMoving();
  bool TryJoinTrack();
  void Start(std::shared_ptr<MoveTask> move);

  Unit& unit_;
  const engine::Ref<SceneMovement> runner_;
  std::shared_ptr<MoveTask> move_;
  std::optional<engine::Routine> moving_;  // of that move
};

}  // namespace corvantis
