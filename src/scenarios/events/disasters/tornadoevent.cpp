/*
 * Makes one planned answer settle both what the caller says and how the tornado behaves. The
 * tornado is the call's own incident, so the queue waits for callIncident to fill before it adds
 * the movement and the stream of damage, which both use that slot. The end of the movement stops
 * the event, and the stop solves the tornado.
 */
#include "scenarios/events/disasters/tornadoevent.h"

#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "scenarios/actions/moveactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/answerrows.h"
#include "scenarios/events/bearings.h"

namespace corvantis {
namespace {

const TornadoEventConfig& TornadoConfig() { return Config::instance().devConfig.eventConfig->tornadoEventConfig; }

// One row keeps an answer together with its figures, so that the spoken size and the real one
// can't drift apart.
struct TornadoSize {
  std::string answer;
  const char* howdev;
  float delayBetweenIncidents, reach;
};
struct TornadoStart {
  std::string answer;
  float delay;
};

std::vector<TornadoSize> TornadoSizes() {
  const auto& delays = TornadoConfig().delayBetweenIncidentsConfig;
  const auto& reaches = TornadoConfig().IncidentSpawnMaxDistanceConfig;
  return {{"size_small", "howdev_1", delays.size_small, reaches.size_small},
          {"size_medium", "howdev_2", delays.size_medium, reaches.size_medium},
          {"size_large", "howdev_3", delays.size_large, reaches.size_large}};
}

std::vector<TornadoStart> TornadoStarts() {
  const auto& delays = TornadoConfig().delayBeforeMainIncidentSpawnConfig;
  return {{"when_1", delays.when_1}, {"when_2", delays.when_2}, {"when_3", delays.when_3}};
}

}  // namespace

TornadoEvent::TornadoEvent(std::vector<EventParam> answers)
    : CallEvent("event_tornado",
                {.id = TornadoConfig().callId,
                 .useScheduling = TornadoConfig().useCallScheduling,
                 .delay = TornadoConfig().delayBeforeEventStart},
                std::move(answers)) {
  // Has to be planned in the constructor, because FindLocation reads it through Planned, which
  // throws for a question without an answer.
  Plan("where", Bearings::Sides());
  const TornadoSize size = RowOf(TornadoSizes(), Plan("size", AnswersOf(TornadoSizes())));
  // Not a question of its own but a result of the size: size_medium brings howdev_2 along with the
  // medium delay and reach.
  planedAnswered["howdev"] = size.howdev;
  delayBetweenIncidents_ = size.delayBetweenIncidents;
  maxDistanceToSpawnIncident_ = size.reach;
  delayBeforeMovingStart_ = RowOf(TornadoStarts(), Plan("when", AnswersOf(TornadoStarts()))).delay;
}

std::shared_ptr<Location> TornadoEvent::FindLocation() {
  const PoiInfo border = Bearings::BorderRoadAt(Planned("where"));
  return border.unknown ? nullptr : std::make_shared<Location>(nullptr, border, PoiType::BORDER_ROAD);
}

void TornadoEvent::StartEvent() {
  CallEvent::StartEvent();
  // Holds the queue until the tornado is there, since moving it needs the incident.
  Enqueue<WaitForResponseObjectEventAction<engine::Ref<Incident>>>(callIncident);
  StartMovingTornado();
}

void TornadoEvent::StartMovingTornado() {
  auto& flight = Enqueue<MoveSceneEventAction>(callIncident);
  flight.delayBeforeExecution = delayBeforeMovingStart_;
  flight.canFly = true;
  flight.speed = TornadoConfig().tornadoSpeed;
  // A weak pointer, because the movement may finish after the event has been destroyed; then there
  // is nothing left to stop.
  flight.onFinish = [event = weak_from_this()] {
    if (const auto alive = event.lock()) alive->StopScenarioEvent();
  };
  auto& damage = Enqueue<KeepSpawningIncidentsEventAction>(IncidentsToSpawn(), callIncident);
  damage.delayBetweenIncidents = delayBetweenIncidents_;
  damage.maxDistanceToSpawnIncident = maxDistanceToSpawnIncident_;
}

// One that is located only after the event's end would never move, and would keep the duty from ending.
void TornadoEvent::SceneAppeared(Scene& scene) {
  // With no time left to react, a late tornado can run out by itself.
  if (isOver_) scene.timeToReact = 0;
  DisasterState& state = game.story->disasters;
  state.tornado = &scene;
  state.tornadoReach = maxDistanceToSpawnIncident_;
}

void TornadoEvent::OnStopScenario() {
  // For a tornado that isn't on the map yet: the slot is still empty, so there is nothing to solve
  // below, and SceneAppeared reads this flag when the scene comes.
  isOver_ = true;
  if (Incident* tornado = callIncident.responseObject; tornado && tornado->HasScenes())
    tornado->AutoSolve(ForceFinishType::SOLVE_ALL);
}

}  // namespace corvantis
