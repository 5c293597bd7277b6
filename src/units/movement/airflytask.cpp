#include "units/movement/airflytask.h"

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

AirFlyTask::AirFlyTask(TaskExecuter& executer, engine::Vector3 destination, float speed, std::optional<float> duration)
    : MoveTask(executer), destination_(destination), speed_(speed), duration_(duration) {}

engine::Routine AirFlyTask::Move() {
  const auto gap = [this] { return engine::Distance(executer_->Position(), destination_); };
  if (duration_ && *duration_ <= 0) executer_->SetPosition(destination_);
  const float speed = duration_ ? gap() / *duration_ : speed_;
  const float start = TimeController::TimeSinceDutyStart();
  while (gap() > 0) {
    const float distance = speed * TimeController::GameTimeDelta();
    executer_->SetPosition(engine::MoveTowards(executer_->Position(), destination_, distance));
    co_await engine::NextFrame();
  }
  if (Config::instance().devConfig.eventConfig->planeCrashEventConfig.showFlyingTimeOfPlane)
    engine::Log(engine::Format("{0} flying time: {1} !!!!!!!!!!!", duration_ ? "Plane" : "Tornado",
                               TimeController::TimeSinceDutyStart() - start));
}

}  // namespace corvantis
