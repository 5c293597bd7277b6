#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "units/tasks/itask.h"

namespace corvantis {

class TaskExecuter;

// Moves the object of an executer, and raises its OnTaskFinished on arrival or its OnTaskAborted.
class MoveTask : public ITask {
 public:
  static constexpr float RETRY_GAME_SECONDS = 100;  // where no way leads there yet

  void TaskStarted() override { waits_ = false; }
  engine::Routine Execute() final;
  void Abort() override;

  // The points that it has yet to pass, for whoever draws the way.
  virtual std::vector<engine::Vector3> RouteAhead() const = 0;
  // It won't get there.
  virtual bool PathFailed() const { return false; }
  bool CheckExecutionConditions() override { return waits_ || !PathFailed(); }

  bool drawLine = true;
  // Where it finds no way while the city burns, it tries again until there is one.
  bool mayWaitForFire = false;
  bool WaitsForFire() const;

 protected:
  explicit MoveTask(TaskExecuter& executer);
  virtual engine::Routine Move() = 0;
  // It has arrived, or was aborted.
  virtual void Leave();

  const engine::Ref<TaskExecuter> executer_;
  bool waits_ = false;  // it has failed before, and tries again
};

}  // namespace corvantis
