#include "units/movement/movetask.h"

#include "units/tasks/taskexecuter.h"

namespace corvantis {

MoveTask::MoveTask(TaskExecuter& executer) : executer_(&executer) {}

engine::Routine MoveTask::Execute() {
  executer_->move = this;
  co_await Move();
  Leave();
  if (!PathFailed()) executer_->OnTaskFinished();
}

void MoveTask::Abort() {
  if (!executer_) return;
  Leave();
  executer_->OnTaskAborted();
}

void MoveTask::Leave() {
  if (executer_->move == this) executer_->move = nullptr;
}

}  // namespace corvantis
