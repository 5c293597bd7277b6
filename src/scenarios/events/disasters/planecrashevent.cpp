#include "scenarios/events/disasters/planecrashevent.h"

#include <cmath>
#include <numbers>

#include "calls/callwindow.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "core/collections/queries.h"
#include "core/geo/streetaddress.h"
#include "core/text/lxmanager.h"
#include "core/text/notifications.h"
#include "duty/gamemanager.h"
#include "engine/base/chance.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenemovement.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/moveactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/eventplaces.h"
#include "simulation/traffic/roadblockjamcontroller.h"

namespace corvantis {
namespace {

constexpr float NOTICE_SECONDS = 5, NOTICE_SECONDS_ONCE_DOWN = 60;  // longer than a call takes
constexpr float QUIET_BEFORE_FILM = 120, QUIET_ONCE_DOWN = 30;      // game seconds; a call may take two minutes
constexpr float CLOSURE_JAM = 0.5f;
constexpr float ROUNDS = 10;  // over the site, until it is ready: straight there the plane would creep

const PlaneCrashEventConfig& PlaneConfig() { return Config::instance().devConfig.eventConfig->planeCrashEventConfig; }

engine::Vector3 AnyCompassDirection() {
  const float angle = engine::RandomRange(0.0f, 2 * std::numbers::pi_v<float>);
  return {std::cos(angle), 0, std::sin(angle)};
}

}  // namespace

struct PlaneCrashEvent::Landing : engine::Subscriber {
  std::shared_ptr<IncidentScene> site;
  engine::Ref<Scene> plane;
  bool isDown = false;
  std::optional<RoadblockJamController::JamId> closure;  // of the road that is ready

  bool IsSafe() const { return site->solveType == SolveType::SOLVED; }
  void PlaneAppeared(Scene& scene) {
    plane = &scene;
    if (IsSafe()) return RoadIsReady();
    site->onSceneEnd.Add(this, [this](SolveType, bool) {
      if (IsSafe()) RoadIsReady();
    });
  }
  // It stays closed until the plane is down.
  void RoadIsReady() {
    Tell("ready", NotificationType::SUCCESS);
    if (const auto& road = site->location->road) closure = Jams().StartCongestion(*road, CLOSURE_JAM);
  }
  void PlaneArrived() {
    if (!plane || plane->HasEnded()) return;
    isDown = true;
    if (closure) Jams().ClearCongestion(*closure);
    GameManager::instance->story->ShakeAsked(PlaneConfig().shakeConfig);
    if (IsSafe()) {
      Tell("landed", NotificationType::SUCCESS);
      return plane->incident->AutoSolve(ForceFinishType::SOLVE_ALL);
    }
    Tell("crashed", NotificationType::FAILURE);
    PlaySoundEventAction::PlayAsOneShoot("planecrash_impact");
    plane->incident->AutoFail();
    site->Ignore();
  }
  static RoadblockJamController& Jams() { return *GameManager::instance->roadblockJamController; }
  // At once, and in the plane's report.
  void Tell(const std::string& news, NotificationType type) const {
    plane->incidentScene->AddAarReport(news);
    Notifications::Show(LXManager::GetFormat("text.descriptions.notif_plane_" + news, site->location->address), type,
                        isDown ? NOTICE_SECONDS_ONCE_DOWN : NOTICE_SECONDS);
  }
};

PlaneCrashEvent::PlaneCrashEvent()
    : CallEvent("event_planecrash", {.id = PlaneConfig().planeCrashCallId,
                                     .useScheduling = PlaneConfig().useCallScheduling,
                                     .waitForEnd = true}) {}

// Of many streets the one that is straight for longest, rather a main road.
std::shared_ptr<Location> PlaneCrashEvent::FindLocation() {
  constexpr int STREETS_TO_COMPARE = 40;
  std::vector<std::shared_ptr<Location>> streets;
  for (int i = 0; i < STREETS_TO_COMPARE; ++i)
    if (auto street = EventPlaces::InCity(); street && street->road) streets.push_back(std::move(street));
  return AnyMaxBy(streets,
                  [](const auto& street) {
                    const NavConnection& road = *street->road;
                    return std::pair(!road.IsMinor(), Distance(road.from->position, road.to->position));
                  })
      .value_or(nullptr);
}

bool PlaneCrashEvent::CheckPrerequisites() {
  return CallEvent::CheckPrerequisites() && game.incidentsGenerator->CanSpawnIncident(PlaneConfig().planeIncidentId);
}

void PlaneCrashEvent::PrepareScene(IncidentScene& site) {
  landing_ = std::make_shared<Landing>();
  landing_->site = site.shared_from_this();
}

// The plane comes whatever has become of the site during the call.
void PlaneCrashEvent::StartEvent() {
  CallEvent::StartEvent();
  Enqueue<WaitUntilEventAction>([this] { return landing_ != nullptr; }, [this] { EnqueueFlight(); });
}

void PlaneCrashEvent::EnqueueFlight() {
  const PlaneCrashEventConfig& config = PlaneConfig();
  const float quietFrom = config.delayBeforeStartingCutScene - QUIET_BEFORE_FILM;
  game.callWindow->schedule.KeepQuiet(quietFrom, config.timeFly - quietFrom + QUIET_ONCE_DOWN);
  auto& plane = Enqueue<SpawnSingleIncidentEventAction>(config.planeIncidentId);
  plane.position = location->position + AnyCompassDirection() * config.planeDistanceFromCrashAtStart;
  plane.isAirborne = true;
  plane.onSpawned = [this](Incident& spawned) { PlaneAppeared(spawned); };
  auto& flight = Enqueue<MoveSceneEventAction>(plane.incident);
  flight.moveTo = location->position;
  flight.canFly = flight.drawPath = true;
  flight.timeFly = config.timeFly;
  flight.circles = ROUNDS;
  flight.onFinish = [landing = landing_] { landing->PlaneArrived(); };
  auto& mayday = Enqueue<PlayVideoEventAction>("PLANE_V1");
  mayday.delayBeforeExecution = config.delayBeforeStartingCutScene;
  mayday.isOutdated = [landing = landing_] { return landing->isDown; };
  Enqueue<WaitUntilEventAction>([this] { return landing_->isDown; }, [this] { EnqueueAftermath(); });
}

void PlaneCrashEvent::PlaneAppeared(Incident& plane) {
  DisasterState& state = game.story->disasters;
  landing_->PlaneAppeared(*plane.FirstScene());
  state.plane = landing_->plane;
  state.landingSite = location->position;
}

void PlaneCrashEvent::EnqueueAftermath() {
  auto& aftermath =
      Enqueue<SpawnIncidentClusterEventAction>(IncidentsToSpawn(landing_->IsSafe() ? "_on_success" : "_on_failed"));
  aftermath.eventPosition = location->position;
  aftermath.maxDistanceFromEventPosition = PlaneConfig().maxDistanceFromPlaneCrashToSpawnIncidents;
  if (landing_->IsSafe()) aftermath.street = StreetOf(landing_->site->location->address);  // where the plane stands
}

// One that hasn't begun its flight would never arrive, and would keep the duty from ending.
void PlaneCrashEvent::OnStopScenario() {
  if (Scene* plane = landing_ ? landing_->plane.Get() : nullptr; plane && !SceneMovement::Of(*plane))
    plane->incident->LeaveMap();
}

}  // namespace corvantis
