#pragma once
#include <memory>

#include "units/orders/extinguishanygridfiretask.h"

namespace corvantis {

struct Path;

// Fights the fire that closes the way to where the unit was sent, until a way is free.
class ClearTheWayTask final : public ExtinguishAnyGridFireTask {
 public:
  ClearTheWayTask(Unit& unit, CityFire& fire, Scene& scene, engine::Vector3 target);

  bool CheckExecutionConditions() override;
  void TaskEnded() override { Abort(); }

 private:
  const engine::Vector3 target_;
  std::shared_ptr<const Path> path_;  // asked for last
  float nextLook_;                    // duty time
};

}  // namespace corvantis
