#include "units/movement/movetask.h"

#include "core/update/waitbygameplaytime.h"
#include "simulation/fire/cityfire.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

MoveTask::MoveTask(TaskExecuter& executer) : executer_(&executer) {}

engine::Routine MoveTask::Execute() {
  do {
    executer_->move = this;
    co_await Move();
    Leave();
    waits_ = PathFailed() && WaitsForFire();
    if (waits_) co_await WaitByGameplayTime(RETRY_GAME_SECONDS);
  } while (waits_);
  if (!PathFailed()) executer_->OnTaskFinished();
}

bool MoveTask::WaitsForFire() const { return mayWaitForFire && CityFire::IsBurning(); }

void MoveTask::Abort() {
  if (!executer_) return;
  Leave();
  executer_->OnTaskAborted();
}

void MoveTask::Leave() {
  if (executer_->move == this) executer_->move = nullptr;
}

}  // namespace corvantis
