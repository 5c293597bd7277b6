#include "scenarios/events/setpieces/finalchaseevent.h"

#include "city/location.h"
#include "config/config.h"
#include "duty/gamemanager.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenemovement.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/setpieces/bearings.h"

namespace corvantis {
namespace {

constexpr const char* RUNNING_SCENE = "runningScene";
constexpr float FAR_OFF_THE_MAP = 1000;
constexpr float LENGTH_OF_CHASE = 20;  // as the crow flies

const FinalChaseEventConfig& ChaseSettings() { return Config::instance().devConfig.eventConfig.finalChaseEventConfig; }

}  // namespace

FinalChaseEvent::FinalChaseEvent(const std::vector<EventParam>& answers)
    : CallEvent("event_final_chase", {.id = ChaseSettings().callId, .delay = ChaseSettings().delayBeforeStart},
                answers) {
  Plan("w", {"w_east", "w_west", "w_north", "w_south"});
}

engine::Vector3 FinalChaseEvent::WayOut() const {
  const engine::Vector3 direction = Bearings::DirectionOf(Planned("w")).value_or(engine::Vector3{});
  return SceneMovement::FarthestWayOut(direction * -FAR_OFF_THE_MAP);
}

std::shared_ptr<Location> FinalChaseEvent::FindLocation() {
  return Bearings::RoadAtDistance(WayOut(), LENGTH_OF_CHASE);
}

void FinalChaseEvent::StartEvent() {
  GameManager::instance->story->finalChase.Begin(WayOut());
  CallEvent::StartEvent();
}

void FinalChaseEvent::SceneAppeared(Scene& scene) {
  Scene* runner = scene.incident->SpawnSceneById(RUNNING_SCENE, scene.Position());
  if (!runner) return;
  PlaySoundEventAction::PlayAsOneShoot("final_chase_start");
  SceneMovement::Mount(*runner).RunAway(WayOut(), true);
  runner->OnSceneFinished.Add(runner, [](SolveType outcome) {
    if (outcome == SolveType::TIMEOUT) PlaySoundEventAction::PlayAsOneShoot("final_chase_escaped");
  });
}

}  // namespace corvantis
