#pragma once
#include "units/map/unit.h"

namespace corvantis {

// A unit on wheels. Its district is that of its road.
class GroundFollower final : public Unit {
 public:
  std::shared_ptr<MoveTask> GetMoveTask(engine::Vector3 target, bool exact) override;
  std::shared_ptr<const Path> GetMovePath(engine::Vector3 target) const override;
  engine::Vector3 StopNear(engine::Vector3 target) const override;
  bool CanReach(engine::Vector3 target) const override;
  void EnequeueChaseTask(SceneMovement& target) override;

 private:
  std::shared_ptr<District> FindDistrict() const override;
};

}  // namespace corvantis
