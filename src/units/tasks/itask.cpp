#include "units/tasks/itask.h"

#include <stdexcept>

#include "engine/base/clock.h"

namespace corvantis {
namespace {

constexpr int MOST_TASKS_IN_A_FRAME = 100'000;

int64_t frameOfLastTask = 0;
int tasksInThisFrame = 0;

}  // namespace

ITask::ITask() {
  const int64_t frame = engine::TheClock().Frame();
  if (std::exchange(frameOfLastTask, frame) != frame) tasksInThisFrame = 0;
  if (++tasksInThisFrame > MOST_TASKS_IN_A_FRAME) throw std::runtime_error("Infint loop creating generic task");
}

engine::Routine ITask::Inline(engine::Routine routine) {
  ++inlineDepth_;
  co_await std::move(routine);
  if (--inlineDepth_ == 0 && !CheckExecutionConditions()) co_await engine::NextFrame();  // the executer ends it then
}

engine::Wait ITask::Subtask(std::shared_ptr<ITask> task) {
  subtask_ = std::move(task);
  return engine::NextFrame();
}

}  // namespace corvantis
