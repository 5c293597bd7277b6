/*
 * Ties three actions to one incident slot: the spawn fills it, the stream of further incidents
 * depends on it, and the event stops when the transport has gone from it.
 */
#include "scenarios/events/disasters/nuclearwasteevent.h"

#include "config/config.h"
#include "config/eventconfig.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/map/incident.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"

namespace corvantis {
namespace {

const NuclearwasteEventConfig& WasteConfig() {
  return Config::instance().devConfig.eventConfig->nuclearwasteEventConfig;
}

}  // namespace

bool NuclearwasteEvent::CheckPrerequisites() {
  return game.incidentsGenerator->CanSpawnIncident(WasteConfig().incidentId);
}

void NuclearwasteEvent::StartEvent() {
  auto& transport = Enqueue<SpawnSingleIncidentEventAction>(WasteConfig().incidentId);
  Enqueue<KeepSpawningIncidentsEventAction>(IncidentsToSpawn(), transport.incident).delayBetweenIncidents =
      WasteConfig().delayBetweenIncidents;
  // An unfilled slot meets this condition as well, so the stop must stay queued behind the spawn
  // that fills it.
  Enqueue<StopScenarioEventAction>(*this).delayBeforeExecution =
      ActionDelay::Until([slot = transport.incident] { return !slot.responseObject; });
}

}  // namespace corvantis
