/*
 * Carries out the spawning steps of scenario events as coroutines that run against the one
 * GameManager. A step settles on a point, brings it within reach unless the incident is airborne,
 * and hands it to the incident spawner with a type's id; the fire step adds cells to the current
 * city fire instead. The cluster works down a queue of ids, while the repeating action loops
 * around an anchor incident and calls SpawnNear in the rounds that chance allows.
 */
#include "scenarios/actions/spawnactions.h"

#include <algorithm>

#include "calls/callwindow.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/update/waitbygameplaytime.h"
#include "game/gamemanager.h"
#include "incidents/generation/iincidentgenerator.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/incidentlocation.h"
#include "incidents/locations/locationproviders.h"
#include "incidents/locations/sceneplacement.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "simulation/fire/cityfire.h"

namespace corvantis {
namespace {

constexpr int MOST_PICKS = 20;  // the places of some types may be missing, or of all

Scene* FirstSceneOf(const Incident* incident) { return incident ? incident->FirstScene() : nullptr; }

// Takes the first required place other than a road: {ROAD, X} gives X, while {ROAD} and an empty
// list give ROAD, which FindSpotFor reads as no special place.
PoiType PlaceNeededBy(const IncidentType& type) {
  const std::vector<PoiType> places = type.GetPOIRequired();
  const auto found = std::ranges::find_if(places, [](PoiType place) { return place != PoiType::ROAD; });
  return found == places.end() ? PoiType::ROAD : *found;
}

// Null where no district has the places of any that were picked.
std::shared_ptr<IncidentType> PickForCity(const IncidentSet& types) {
  for (int pick = 0; pick < MOST_PICKS; ++pick)
    if (auto type = types.RandomElement();
        type && GameManager::instance->incidentsGenerator->CanSpawnIncident(type->id))
      return type;
  return nullptr;
}

std::vector<engine::Vector3> PositionsOfScenes() {
  std::vector<engine::Vector3> positions;
  for (const auto& scene : GameManager::instance->sceneList) positions.push_back(scene->Position());
  return positions;
}

}  // namespace

engine::Routine SpawnSingleIncidentEventAction::Execute() {
  if (incidentId_.empty()) co_return;
  GameManager& game = *GameManager::instance;
  // While the other incident's slot is empty or has no scene, `position` keeps the value it had.
  // If no random point is found nearby, the other scene's own position serves.
  if (const Scene* other = incidentToSpawnAt ? FirstSceneOf(incidentToSpawnAt->responseObject) : nullptr)
    position = IncidentLocation::RandomPositionNear(other->Position(), distanceFromIncidentToSpawn)
                   .value_or(other->Position());
  // A zero vector counts as no position, so (0, 0, 0) leaves the choice of place to the spawner.
  Incident* spawned =
      position && *position != engine::Vector3{}
          ? game.incidentSpawner->SpawnIncidentAt(incidentId_, isAirborne ? *position : WithinReach(*position))
          : game.incidentSpawner->SpawnIncident(incidentId_);
  incident.responseObject = spawned;
  if (spawned && onSpawned) onSpawned(*spawned);
  // The incident listens, not the action: the same moment stops the event.
  if (spawned && solveWhenDutyTimeElapsed)
    game.DutyTimeElapsed.Add(spawned, [spawned] { spawned->AutoSolve(ForceFinishType::SOLVE_ALL); });
}

engine::Routine SpawnAreaFireEventAction::Execute() {
  if (actionOnStart) actionOnStart();
  if (CityFire* fire = CityFire::Current())
    for (const engine::Vector2Int cell : cells_) fire->AddFire(cell);
  co_return;
}

SpawnIncidentClusterEventAction::SpawnIncidentClusterEventAction(const IncidentSet& types, int amount)
    : amount_(amount) {
  // Drawn now, not when the event runs. Failed draws are dropped: of 5 with 2 failures, 3 ids are
  // queued.
  for (int i = 0; i < amount; ++i)
    if (const auto type = PickForCity(types)) incidentIds_.push_back(type->id);
}

// Swaps the queue but leaves `amount_`, so the new ids share whatever attempts remain.
void SpawnIncidentClusterEventAction::SetNewIncidentToSpawn(const IncidentSet& types) {
  incidentIds_.clear();
  for (const auto& type : types.Elements()) incidentIds_.push_back(type->id);
}

engine::Routine SpawnIncidentClusterEventAction::Execute() {
  // Queue and count are members, so ids replaced during a wait are picked up by the next round.
  for (; amount_ > 0 && !incidentIds_.empty(); --amount_) {
    const std::string id = incidentIds_.front();
    incidentIds_.pop_front();
    // Without a spot the id is lost and the attempt still counts, delay included.
    if (const auto spot = FindSpotFor(id))
      GameManager::instance->incidentSpawner->SpawnIncidentAt(id, WithinReach(*spot));
    co_await WaitByGameplayTime(delayBetweenIncidents);
  }
}

std::optional<engine::Vector3> SpawnIncidentClusterEventAction::FindSpotFor(const std::string& id) const {
  if (eventPosition) return IncidentLocation::RandomPositionNear(*eventPosition, maxDistanceFromEventPosition);
  const CityLocationProvider city(GameManager::instance->cityArea, district);
  const auto type = GameManager::instance->incidentTypes->GetIncidentTypeByID(id);
  const PoiType place = type ? PlaceNeededBy(*type) : PoiType::ROAD;
  // A place of the needed kind is used as it is, without a random offset; a missing or unknown one
  // falls through to a road.
  if (const auto found = place == PoiType::ROAD ? nullptr : city.GetPOI(place); found && !found->unknown)
    return found->position;
  const auto road = city.GetPOI(PoiType::ROAD);
  if (!road || road->unknown) return std::nullopt;
  return IncidentLocation::RandomPositionNear(road->position, maxDistanceFromEventPosition);
}

engine::Routine KeepSpawningIncidentsEventAction::Execute() {
  // Chosen once: a later call on the line doesn't move the anchor.
  const engine::Ref<Incident> anchor =
      eventIncident_ ? eventIncident_->responseObject : GameManager::instance->callWindow->callIncident;
  if (!FirstSceneOf(anchor)) co_return engine::Log("No transform provided for KeepSpawningIncidentsEventAction");
  if (incidentToSpawn_.Count() == 0) co_return engine::Log("No incident to spawn");
  while (true) {
    // With a deviation of 0.25 the default delay of 60 becomes 45 to 75.
    const float deviation = Config::instance().devConfig.incidents->timeToIncidentDeviation;
    co_await WaitByGameplayTime(delayBetweenIncidents * engine::RandomRange(1 - deviation, 1 + deviation));
    // Listeners may stop the action or end the incident here, so both conditions are tested again
    // afterwards.
    if (active_ && FirstSceneOf(anchor)) OnTryToSpawnIncident(*this);
    Scene* scene = FirstSceneOf(anchor);
    if (!active_ || !scene) co_return;
    if (RandomFraction() < chanceToSpawn)
      co_await SpawnNear(scene->Position());
    else
      scene->incidentScene->additionalOpinion += opinionAmountForStoppedIncident;
  }
}

// Makes at most one incident. The random spot settles the district, then types are drawn until one
// finds its place; without a spot or district nothing happens.
engine::Routine KeepSpawningIncidentsEventAction::SpawnNear(engine::Vector3 anchor) const {
  GameManager& game = *GameManager::instance;
  const auto spot = IncidentLocation::RandomPositionNear(anchor, maxDistanceToSpawnIncident);
  const auto district = spot ? game.cityArea->GetDistrictForPoint({spot->x, spot->z}) : nullptr;
  for (int pick = 0; district && pick < MOST_PICKS; ++pick) {
    const auto type = incidentToSpawn_.RandomElement();
    const FoundPosition found;
    co_await district->poi->GetClosestPoiOfType(PlaceNeededBy(*type), *spot, found, SearchType::BY_ROADS_AND_DISTANCE,
                                                PositionsOfScenes());
    if (!found.responseObject) continue;
    game.incidentSpawner->SpawnIncidentAt(type->id, WithinReach(*found.responseObject));
    break;
  }
}

}  // namespace corvantis
