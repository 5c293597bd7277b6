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
  engine::Routine Execute() final;
  void Abort() override;

  // The points that it has yet to pass, for whoever draws the way.
  virtual std::vector<engine::Vector3> RouteAhead() const = 0;
  // It won't get there.
  virtual bool PathFailed() const { return false; }
  bool CheckExecutionConditions() override { return !PathFailed(); }

  bool drawLine = true;

 protected:
  explicit MoveTask(TaskExecuter& executer);
  virtual engine::Routine Move() = 0;

  const engine::Ref<TaskExecuter> executer_;

 private:
  void Leave();
};

}  // namespace corvantis
