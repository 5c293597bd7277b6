#include "scenarios/events/setpieces/convoy.h"

#include <algorithm>

#include "config/config.h"
#include "config/eventconfig.h"
#include "content/incidents/incidenttype.h"
#include "core/geo/metricunits.h"
#include "core/update/waitbygameplaytime.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "scenarios/actions/effectactions.h"
#include "units/chase/scenemovement.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float CONVOY_ACCELERATION = 60;  // km/h a game second

const VipEventConfig& ConvoySettings() { return Config::instance().devConfig.eventConfig->vipEventConfig; }

bool HasWorkLeft(const Scene& scene) {
  return std::ranges::any_of(scene.onsite->onsiteItems, &OnsiteItemObject::Active);
}

bool IsRiot(const Incident* incident) {
  return incident->incidentInstance->type->id == ConvoySettings().demonsRiotIncidentId;
}

}  // namespace

Convoy& Convoy::Start(Scene& scene, Plan plan) {
  Convoy& convoy = scene.Object().Add<Convoy>();
  convoy.scene_ = &scene;
  convoy.StartRoutine(convoy.Depart(plan.departure));
  convoy.StartRoutine(convoy.LayRoute(std::move(plan)));
  convoy.StartRoutine(convoy.DecreasePoints());
  return convoy;
}

engine::Routine Convoy::LayRoute(Plan plan) {
  IncidentSlot own;
  own.responseObject = scene_->incident;
  route_.emplace(own, std::move(plan.posts), ConvoySettings().amountOfIncidentToSpawnOnPath);
  route_->distanceToReachIncident = ConvoySettings().distanceToSlowDown;
  route_->onIncidentClose = [this](Incident& incident) { obstacles_.push_back(&incident); };
  route_->onIncidentReached = [this](Incident& incident) { StartRoutine(Pass(&incident)); };
  // However it ends: nothing else would end a post.
  scene_->OnSceneFinished.Add(this, [this](SolveType) { route_->SolveAllIncidentsOnPath(); });

  MoveSceneEventAction move(own);
  move.moveTo = plan.destination;
  move.drawPath = true;
  move.onFinish = [this] { Arrive(); };
  co_await move.Execute();
  TaskExecuter& executer = SceneMovement::Of(*scene_)->GetTaskExecuter();
  executer.maxSpeed = 0;
  executer.acceleration = MetricUnits::KmH(CONVOY_ACCELERATION);
  co_await route_->Execute();
  if (!plan.demonstration.empty()) route_->AddIncidentToPath(plan.demonstration);
}

engine::Routine Convoy::Depart(float wait) {
  co_await WaitByGameplayTime(wait);
  hasDeparted_ = true;
}

engine::Routine Convoy::DecreasePoints() {
  IncidentScene& data = *scene_->incidentScene;
  while (GameManager::instance->IsOnDuty() && !data.HasEnded()) {
    if (hasDeparted_ && IsHeldUp()) {
      data.SetOpinionOnSuccess(std::max(data.OpinionOnSuccess() - 1, data.opinionOnIgnore));
      if (ConvoySettings().debugOpinionEffect)
        engine::Log(engine::Format("The convoy's opinion effect is {0}", data.OpinionOnSuccess()));
    }
    co_await WaitByGameplayTime(ConvoySettings().timeBetweenPointsDecrease);
  }
}

void Convoy::Update() {
  std::erase_if(obstacles_, [](const Incident* incident) {
    return !incident || !incident->HasScenes() || incident->FirstScene()->onsite->IsSecured();
  });
  SceneMovement::Of(*scene_)->GetTaskExecuter().maxSpeed = MetricUnits::KmH(Speed());
}

float Convoy::Speed() const {
  if (!hasDeparted_ || std::ranges::any_of(obstacles_, IsRiot)) return 0;
  return IsHeldUp() ? ConvoySettings().vipSlowedSpeed : ConvoySettings().vipSpeed;
}

// One that stands where the convoy waits gets its time until the departure. A riot is never passed.
engine::Routine Convoy::Pass(engine::Ref<Incident> incident) {
  if (IsRiot(incident)) co_return;
  while (!hasDeparted_) co_await engine::NextFrame();
  std::erase(obstacles_, incident);
  if (!incident || !incident->HasScenes() || !incident->incidentInstance->type->isScenario) co_return;
  if (HasWorkLeft(*incident->FirstScene()))
    incident->AutoFail();
  else
    incident->FirstScene()->incidentScene->Solve();
}

void Convoy::Arrive() {
  PlaySoundEventAction::PlayAsOneShoot("vip_arrived");
  scene_->incidentScene->Solve();
}

}  // namespace corvantis
