#pragma once
#include <deque>
#include <vector>

#include "core/collections/pseudorandom.h"
#include "core/update/updatable.h"
#include "engine/base/math.h"

namespace corvantis {

class RoadGraph;
class TaskExecuter;

// Drives from one far junction to another for ever, its cars trailing behind. Its rails are the path finder's graph
// number RoadGraph::RAIL; without them it says so and stays where it is.
class Train final : public Updatable {
 public:
  static constexpr size_t LIMIT = 10;  // frames that the last car lags behind

  size_t cars = 5;  // to be set in the frame in which it is added

  void CustomUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }

 private:
  void Started() override;
  void SetOnRails(engine::Vector3 start);
  void NewMoveTarget();

  std::shared_ptr<RoadGraph> rails_;
  engine::Ref<TaskExecuter> taskExecuter_;
  std::vector<engine::Ref<engine::SceneObject>> carsObjs_;
  std::deque<engine::Vector3> nodeTrail_;  // the newest first
  PseudoRandom random_{1};                 // decoration takes nothing from the game's chance
};

}  // namespace corvantis
