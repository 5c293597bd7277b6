#include "units/tasks/itask.h"

namespace corvantis {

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
