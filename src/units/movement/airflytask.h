#pragma once
#include "units/movement/movetask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

// The straight flight of a plane or a storm: at `speed`, or so that it takes `duration` game seconds.
class AirFlyTask final : public MoveTask, public ITaskWithDestination {
 public:
  AirFlyTask(TaskExecuter& executer, engine::Vector3 destination, float speed, std::optional<float> duration = {});

  std::vector<engine::Vector3> RouteAhead() const override { return {destination_}; }
  std::optional<engine::Vector3> GetDestination() const override { return destination_; }

 private:
  engine::Routine Move() override;

  const engine::Vector3 destination_;
  const float speed_;
  const std::optional<float> duration_;
};

}  // namespace corvantis
