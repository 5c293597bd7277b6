#include "incidents/live/elements/timers.h"

#include "calendar/timecontroller.h"
#include "core/update/waitbygameplaytime.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"

namespace corvantis {
namespace {

using engine::Value;

engine::Routine RunSceneTimer(const IncidentTimer* timer, Scene* owner) {
  co_await WaitByGameplayTime(timer->time);
  const auto scene = timer->myScene.lock();
  const auto incident = scene->incident.lock();
  if (timer->isActive && incident && !scene->HasEnded() && GameManager::instance->IsOnDuty())
    incident->Exec(Value::Of(owner), Value::Of(scene), timer->actionOnEnd);
}

engine::Routine RunDialogTimer(const DialogTimer* timer, IncidentInstance* owner, int number) {
  co_await WaitByGameplayTime(timer->time);
  if (!timer->isActive)
    co_return engine::LogError(
        engine::Format("Timer incident-timer-{0}-{1} deactivated", owner->conversation->id, number));
  if (GameManager::instance->IsOnDuty()) owner->Exec(Value::Of(owner->conversation), timer->actionOnEnd);
}

}  // namespace

void IncidentTimer::Describe(engine::Members<IncidentTimer>& m) {
  m.Base<IncidentElementBase>()("time", &IncidentTimer::time);
}
REGISTER_TYPE(IncidentTimer);

void IncidentTimer::Spawn(Scene& owner) {
  spawnedAt_ = TimeController::TimeSinceDutyStart();
  owner.StartRoutine(RunSceneTimer(this, &owner));
}

float IncidentTimer::TimeLeft() const { return spawnedAt_ + time - TimeController::TimeSinceDutyStart(); }

void DialogTimer::Describe(engine::Members<DialogTimer>& m) {
  m.Base<IncidentElementBase>()("time", &DialogTimer::time);
}
REGISTER_TYPE(DialogTimer);

void DialogTimer::Spawn(IncidentInstance& owner, int number) {
  engine::World::Current().routines.Start(&owner, RunDialogTimer(this, &owner, number));
}

}  // namespace corvantis
