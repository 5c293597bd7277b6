#include "scenarios/events/setpieces/finalchaseevent.h"

#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/bearings.h"
#include "scenarios/events/eventplaces.h"
#include "units/chase/scenemovement.h"

namespace corvantis {
namespace {

constexpr const char* RUNNING_SCENE = "runningScene";
constexpr float LENGTH_OF_CHASE = 20;  // as the crow flies

const FinalChaseEventConfig& ChaseSettings() { return Config::instance().devConfig.eventConfig->finalChaseEventConfig; }

}  // namespace

FinalChaseEvent::FinalChaseEvent(const std::vector<EventParam>& answers)
    : CallEvent("event_final_chase", {.id = ChaseSettings().callId, .delay = ChaseSettings().delayBeforeStart},
                answers) {
  Plan("w", Bearings::Sides());
}

engine::Vector3 FinalChaseEvent::WayOut() const { return Bearings::BorderRoadAt(Planned("w")).position; }

std::shared_ptr<Location> FinalChaseEvent::FindLocation() {
  return Bearings::RoadAtDistance(WayOut(), LENGTH_OF_CHASE);
}

std::vector<EventParam> FinalChaseEvent::TestingParams() const {
  return ChaseSettings().isTestingEnable ? std::vector{EventPlaces::CELL_IN_WARSAW} : std::vector<EventParam>();
}

void FinalChaseEvent::InitParams(const std::vector<EventParam>& parameters) {
  location = EventPlaces::AtFirstCell(parameters);
  if (!CheckPrerequisites()) return;
  game.story->finalChase.Begin(WayOut());
  EventPlaces::PlaceCall(call.id + "_2", location);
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
