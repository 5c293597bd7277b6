#pragma once
#include <memory>
#include <string>

#include "engine/base/ref.h"
#include "units/tasks/itask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

class MoveTask;
class Scene;
class Unit;

// Drives to a scene, waits there for the police who are on their way, and then solves it.
class GoToTheSceneAndWaitTask final : public ITask, public ITaskWithDestination {
 public:
  // The report names the dispatcher, unless the name is empty.
  GoToTheSceneAndWaitTask(Scene& target, Unit& unit, std::string dispatcherName);

  const engine::Ref<Scene> scene;

  engine::Routine Execute() override;
  bool CheckExecutionConditions() override;
  void TaskEnded() override;
  void Abort() override;
  std::optional<engine::Vector3> GetDestination() const override;

 private:
  engine::Routine Gather();
  bool IsPoliceStillComing() const;

  Unit& unit_;
  const std::string dispatcherName_;
  std::shared_ptr<MoveTask> move_;
};

}  // namespace corvantis
