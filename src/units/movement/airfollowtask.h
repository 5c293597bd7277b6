#pragma once
#include <functional>

#include "units/movement/movetask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

class AirFollower;

// The flight of an air unit at its height: it swings into turns and slows down at the end.
class AirFollowTask final : public MoveTask, public ITaskWithDestination {
 public:
  using FollowTargetProvider = std::function<engine::Vector3()>;

  AirFollowTask(AirFollower& unit, FollowTargetProvider target);

  std::vector<engine::Vector3> RouteAhead() const override { return {Target()}; }
  std::optional<engine::Vector3> GetDestination() const override { return Target(); }

 private:
  engine::Routine Move() override;
  engine::Vector3 Target() const;
  void Fly(float speed, float seconds);
  void Step(float speed, float seconds);

  AirFollower& unit_;  // of the executer's object
  const FollowTargetProvider followTarget_;
};

}  // namespace corvantis
