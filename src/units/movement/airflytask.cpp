#include "units/movement/airflytask.h"

#include <cmath>

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

AirFlyTask::AirFlyTask(TaskExecuter& executer, engine::Vector3 destination, float speed, std::optional<float> duration,
                       float circles)
    : MoveTask(executer), destination_(destination), speed_(speed), duration_(duration), circles_(circles) {}

engine::Routine AirFlyTask::Move() {
  const auto gap = [this] { return engine::Distance(executer_->Position(), destination_); };
  if (duration_ && *duration_ <= 0) executer_->SetPosition(destination_);
  const float speed = duration_ ? gap() / *duration_ : speed_;
  const float start = TimeController::TimeSinceDutyStart();
  if (circles_ > 0) {
    co_await Circle();
    executer_->SetPosition(destination_);
  }
  while (gap() > 0) {
    const float distance = speed * TimeController::GameTimeDelta();
    executer_->SetPosition(engine::MoveTowards(executer_->Position(), destination_, distance));
    co_await engine::NextFrame();
  }
  if (Config::instance().devConfig.eventConfig->planeCrashEventConfig.showFlyingTimeOfPlane)
    engine::Log(engine::Format("{0} flying time: {1} !!!!!!!!!!!", duration_ ? "Plane" : "Tornado",
                               TimeController::TimeSinceDutyStart() - start));
}

// At an even speed, nearer with each round.
engine::Routine AirFlyTask::Circle() {
  const engine::Vector3 offset = executer_->Position() - destination_;
  const float start = TimeController::TimeSinceDutyStart(), radius = std::hypot(offset.x, offset.z);
  const float from = std::atan2(offset.z, offset.x);
  for (float left = 1; left > 0; left = 1 - (TimeController::TimeSinceDutyStart() - start) / duration_.value_or(0)) {
    const float share = std::sqrt(left), angle = from + circles_ * 2 * engine::PI * (1 - share);
    const float distance = radius * share;
    executer_->SetPosition(destination_ +
                           engine::Vector3(std::cos(angle) * distance, offset.y, std::sin(angle) * distance));
    co_await engine::NextFrame();
  }
}

}  // namespace corvantis
