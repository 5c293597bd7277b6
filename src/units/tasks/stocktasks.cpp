#include "units/tasks/stocktasks.h"

#include "core/update/waitbygameplaytime.h"

namespace corvantis {

engine::Routine CallFunctionTask::Execute() {
  func_();
  co_await engine::NextFrame();
}

void CallFunctionTask::Abort() {
  if (abort_) abort_();
}

engine::Routine WaitTask::Execute() { return WaitByGameplayTime(waitTime_); }

}  // namespace corvantis
