/*
 * Lets the player work on the call's scene while a plane flies towards it, and judges that scene
 * at the moment of arrival. The scene's appearance creates the Landing, which releases the queue
 * to spawn and move the plane; the arrival marks it as down, which releases the incidents that
 * follow. The Landing is shared with the flight's callbacks, so an arrival can be handled without
 * the event.
 */
#include "scenarios/events/disasters/planecrashevent.h"

#include <cmath>
#include <numbers>

#include "calls/scenarioconversations.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/moveactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
#include "units/chase/scenemovement.h"

namespace corvantis {
namespace {

const PlaneCrashEventConfig& PlaneConfig() { return Config::instance().devConfig.eventConfig->planeCrashEventConfig; }

// A unit vector on the ground plane, so that multiplying it by a distance gives exactly that
// distance: a quarter turn gives about (0, 0, 1), and times 50 a point 50 units off along z.
engine::Vector3 AnyCompassDirection() {
  const float angle = engine::RandomRange(0.0f, 2 * std::numbers::pi_v<float>);
  return {std::cos(angle), 0, std::sin(angle)};
}

}  // namespace

struct PlaneCrashEvent::Landing {
  std::shared_ptr<IncidentScene> site;
  engine::Ref<Scene> plane;
  bool isDown = false;

  // Only a solved site counts; one still being worked on at the arrival means a crash.
  bool IsSafe() const { return site->solveType == SolveType::SOLVED; }
  void PlaneArrived() {
    // A plane that is already gone or ended doesn't count as down, so no aftermath is queued for
    // it.
    if (!plane || plane->HasEnded()) return;
    isDown = true;
    GameManager::instance->story->ShakeAsked(PlaneConfig().shakeConfig);
    if (IsSafe()) return plane->incident->AutoSolve(ForceFinishType::SOLVE_ALL);
    PlaySoundEventAction::PlayAtOnce("planecrash_impact");
    plane->incident->AutoFail();
    site->Ignore();
  }
};

PlaneCrashEvent::PlaneCrashEvent()
    : CallEvent("event_planecrash", {.id = PlaneConfig().planeCrashCallId,
                                     .useScheduling = PlaneConfig().useCallScheduling,
                                     .waitForEnd = true}) {}

// Asks for no location, because FindPositions leaves it unset here.
bool PlaneCrashEvent::CheckPrerequisites() {
  return game.conversations->CanSpawnCall(call.id) &&
         game.incidentsGenerator->CanSpawnIncident(PlaneConfig().planeIncidentId);
}

void PlaneCrashEvent::SceneAppeared(Scene& site) {
  landing_ = std::make_shared<Landing>();
  landing_->site = site.incidentScene;
}

// The plane comes whatever has become of the site during the call.
void PlaneCrashEvent::StartEvent() {
  CallEvent::StartEvent();
  // The flight can't be queued earlier, since its target is known only when the scene has
  // appeared.
  Enqueue<WaitUntilEventAction>([this] { return landing_ != nullptr; }, [this] { EnqueueFlight(); });
}

void PlaneCrashEvent::EnqueueFlight() {
  const PlaneCrashEventConfig& config = PlaneConfig();
  const engine::Vector3 site = landing_->site->location->position;
  auto& plane = Enqueue<SpawnSingleIncidentEventAction>(config.planeIncidentId);
  plane.position = site + AnyCompassDirection() * config.planeDistanceFromCrashAtStart;
  plane.isAirborne = true;
  plane.onSpawned = [this, site](Incident& spawned) {
    DisasterState& state = game.story->disasters;
    state.plane = landing_->plane = spawned.FirstScene();
    state.landingSite = site;
  };
  auto& flight = Enqueue<MoveSceneEventAction>(plane.incident);
  flight.moveTo = site;
  flight.canFly = flight.drawPath = true;
  flight.timeFly = config.timeFly;
  // Captures the Landing and not the event, which may be gone when the plane arrives.
  flight.onFinish = [landing = landing_] { landing->PlaneArrived(); };
  auto& mayday = Enqueue<PlayVideoEventAction>("PLANE_V1");
  mayday.delayBeforeExecution = config.delayBeforeStartingCutScene;
  // Drops the video if the plane has come down before its turn.
  mayday.isOutdated = [landing = landing_] { return landing->isDown; };
  Enqueue<WaitUntilEventAction>([this] { return landing_->isDown; }, [this] { EnqueueAftermath(); });
}

void PlaneCrashEvent::EnqueueAftermath() {
  auto& aftermath =
      Enqueue<SpawnIncidentClusterEventAction>(IncidentsToSpawn(landing_->IsSafe() ? "_on_success" : "_on_failed"));
  aftermath.eventPosition = landing_->site->location->position;
  aftermath.maxDistanceFromEventPosition = PlaneConfig().maxDistanceFromPlaneCrashToSpawnIncidents;
}

// One that hasn't begun its flight would never arrive, and would keep the duty from ending.
void PlaneCrashEvent::OnStopScenario() {
  // A plane already in motion is left alone: its arrival will still end it.
  if (Scene* plane = landing_ ? landing_->plane.Get() : nullptr; plane && !SceneMovement::Of(*plane))
    plane->incident->LeaveMap();
}

}  // namespace corvantis
