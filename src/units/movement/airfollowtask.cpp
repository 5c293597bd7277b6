#include "units/movement/airfollowtask.h"

#include <cmath>

#include "calendar/timecontroller.h"
#include "game/gamemanager.h"
#include "units/map/airfollower.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float FLIGHT_STEP = 1.0f / 12;  // game seconds: a frame at the usual speed
constexpr float INERTIA_FACTOR = 0.85f;   // the share of its movement that it keeps over a step
constexpr float DECELERATION_DISTANCE = 0.1f;

}  // namespace

AirFollowTask::AirFollowTask(AirFollower& unit, FollowTargetProvider target)
    : MoveTask(unit.GetTaskExecuter()), unit_(unit), followTarget_(std::move(target)) {}

engine::Vector3 AirFollowTask::Target() const {
  const engine::Vector3 target = followTarget_();
  return {target.x, AirFollower::ALTITUDE, target.z};
}

engine::Routine AirFollowTask::Move() {
  while (!executer_->IsNearTarget(Target())) {
    const float seconds = TimeController::GameTimeDelta();
    if (seconds > 0) Fly(unit_.EffectiveSpeed() / seconds, seconds);
    co_await engine::NextFrame();
  }
  executer_->ResetSpeed();
  unit_.velocity = {};
  if (GameManager::instance->gameMode == GameMode::MANAGEMENT) unit_.OnPlaced(followTarget_());
}

// In short steps, or a long frame would carry it past the target again and again.
void AirFollowTask::Fly(float speed, float seconds) {
  for (float left = seconds; left > 0 && !executer_->IsNearTarget(Target()); left -= FLIGHT_STEP)
    Step(speed, std::min(left, FLIGHT_STEP));
  executer_->AttachToNode(executer_->Position());
}

void AirFollowTask::Step(float speed, float seconds) {
  const engine::Vector3 way = Target() - executer_->Position();
  const float predictedGap = (way - unit_.velocity * (FLIGHT_STEP * INERTIA_FACTOR)).Length();
  const float brake = std::lerp(0.5f, 1.0f, std::min(predictedGap / DECELERATION_DISTANCE, 1.0f));
  const float steadySpeed = speed * brake * (1 - INERTIA_FACTOR) / (1 - brake * INERTIA_FACTOR);
  const float kept = std::pow(brake * INERTIA_FACTOR, seconds / FLIGHT_STEP);
  unit_.velocity = engine::Lerp(way.Normalized() * steadySpeed, unit_.velocity, kept);
  executer_->SetPosition(executer_->Position() + unit_.velocity * seconds);
}

}  // namespace corvantis
