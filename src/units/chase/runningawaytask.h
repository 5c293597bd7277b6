#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "units/chase/policemarks.h"
#include "units/tasks/itask.h"

namespace corvantis {

class RoadMoveTask;
class SceneMovement;

// The flight of a moving scene, around the police if it avoids them. When it arrives it has escaped.
class RunningAwayTask final : public ITask {
 public:
  RunningAwayTask(SceneMovement& runner, engine::Vector3 destination);

  engine::Routine Execute() override;
  void Abort() override;

 private:
  engine::Routine Flee();
  void WatchForPolice();
  std::vector<const NavNode*> PoliceJunctions() const;

  SceneMovement& runner_;  // of the executer's object
  engine::Vector3 target_;
  std::shared_ptr<RoadMoveTask> flight_;
  std::vector<const NavNode*> avoided_;
  std::optional<PoliceMarks> marks_;
  bool needsNewRoute_ = false;
};

}  // namespace corvantis
