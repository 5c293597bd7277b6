#pragma once
#include "units/movement/movetask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

// The flight of a plane or a storm: straight and at `speed`, or so that it takes `duration` game seconds. Then it may
// circle its destination so many times on the way in.
class AirFlyTask final : public MoveTask, public ITaskWithDestination {
 public:
  AirFlyTask(TaskExecuter& executer, engine::Vector3 destination, float speed, std::optional<float> duration = {},
             float circles = 0);

  std::vector<engine::Vector3> RouteAhead() const override { return {destination_}; }
  std::optional<engine::Vector3> GetDestination() const override { return destination_; }

 private:
  engine::Routine Move() override;
  engine::Routine Circle();

  const engine::Vector3 destination_;
  const float speed_;
  const std::optional<float> duration_;
  const float circles_;
};

}  // namespace corvantis
