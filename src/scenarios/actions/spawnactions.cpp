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
#include "core/geo/streetaddress.h"
#include "core/update/waitbygameplaytime.h"
#include "duty/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/incidentscene.h"
#include "incidents/live/toldstories.h"
#include "incidents/locations/incidentlocation.h"
#include "incidents/locations/locationproviders.h"
#include "incidents/locations/sceneplacement.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "map/data/osmroute.h"
#include "model/level/duty.h"
#include "model/stats/statistics.h"
#include "simulation/fire/cityfire.h"

namespace corvantis {
namespace {

Scene* FirstSceneOf(const Incident* incident) { return incident ? incident->FirstScene() : nullptr; }

PoiType PlaceNeededBy(const IncidentType& type) {
  const std::vector<PoiType> places = type.GetPOIRequired();
  const auto found = std::ranges::find_if(places, [](PoiType place) { return place != PoiType::ROAD; });
  return found == places.end() ? PoiType::ROAD : *found;
}

std::vector<engine::Vector3> PositionsOfScenes() {
  std::vector<engine::Vector3> positions;
  for (const auto& scene : GameManager::instance->sceneList) positions.push_back(scene->Position());
  return positions;
}

float DistanceToNearestOfType(engine::Vector3 spot, const std::string& typeId) {
  float nearest = std::numeric_limits<float>::max();
  for (const auto& scene : GameManager::instance->sceneList)
    if (scene->GetIncidentId() == typeId) nearest = std::min(nearest, Distance(scene->Position(), spot));
  return nearest;
}

// A small circle may hold a single point of a road or a single address, so it grows where all is taken.
std::optional<engine::Vector3> FreeSpotNear(engine::Vector3 centre, float maxDistance) {
  std::optional<engine::Vector3> free;
  for (const float growth : {1.f, 1.f, 1.f, 2.f, 2.f, 4.f, 4.f, 8.f, 8.f, 16.f, 16.f, 16.f}) {
    const auto spot = IncidentLocation::RandomPositionNear(centre, maxDistance * growth);
    if (!spot) continue;
    free = WithinReach(*spot);
    if (!IncidentLocation::IsAddressTaken(*free)) break;
  }
  return free;
}

// Spots on roads are points of their lines.
bool IsOnBridge(engine::Vector3 spot) {
  constexpr float SAME_POINT = 0.002f;
  return std::ranges::any_of(GameManager::instance->cityArea->GetPoisOfType(PoiType::BRIDGE), [&](const auto& object) {
    const auto bridge = std::dynamic_pointer_cast<const OsmRoute>(object);
    return bridge && std::ranges::any_of(bridge->worldCoordinates,
                                         [&](engine::Vector3 point) { return Distance(point, spot) < SAME_POINT; });
  });
}

}  // namespace

engine::Routine SpawnSingleIncidentEventAction::Execute() {
  if (incidentId_.empty()) co_return;
  GameManager& game = *GameManager::instance;
  if (const Scene* other = incidentToSpawnAt ? FirstSceneOf(incidentToSpawnAt->responseObject) : nullptr)
    position = FreeSpotNear(other->Position(), distanceFromIncidentToSpawn).value_or(other->Position());
  if (avoidsTakenAddress && position && IncidentLocation::IsAddressTaken(WithinReach(*position)))
    position = FreeSpotNear(*position, distanceFromIncidentToSpawn).value_or(*position);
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

engine::Routine SpawnIncidentClusterEventAction::Execute() {
  for (; amount_ > 0 && !incidentIds_.empty(); --amount_) {
    const std::string id = TakeNextId();
    if (const auto spot = FindSpotFor(id)) GameManager::instance->incidentSpawner->SpawnIncidentAt(id, *spot);
    co_await WaitByGameplayTime(delayBetweenIncidents);
  }
}

std::string SpawnIncidentClusterEventAction::TakeNextId() {
  const auto staleness = [told = ToldStories()](const std::string& id) {
    const auto type = GameManager::instance->incidentTypes->GetIncidentTypeByID(id);
    return std::tuple(GameManager::instance->HasIncidentOfType(id),
                      LevelDataHelper::ActiveStatistics().GetTypeOccurrences(id), type && told.HasTaleOf(*type));
  };
  const auto next = std::ranges::min_element(incidentIds_, {}, staleness);
  const std::string id = *next;
  incidentIds_.erase(next);
  return id;
}

// Of several spots one on the street that is asked for, at an address of its own, and the farthest from where the same
// happens already.
std::optional<engine::Vector3> SpawnIncidentClusterEventAction::FindSpotFor(const std::string& id) const {
  constexpr int SPOTS_IN_A_CIRCLE = 10;
  const int mostSpots = SPOTS_IN_A_CIRCLE * (street.empty() ? 1 : 3);
  constexpr std::tuple IDEAL{true, true, std::numeric_limits<float>::max()};
  const auto type = GameManager::instance->incidentTypes->GetIncidentTypeByID(id);
  const PoiType place = type ? PlaceNeededBy(*type) : PoiType::ROAD;
  std::optional<engine::Vector3> best;
  std::tuple merit{false, false, -1.f};
  const std::vector<std::string> late = IncidentLocation::LateAddresses();
  for (int i = 0; i < mostSpots && merit != IDEAL; ++i) {
    const auto spot = FindSpot(place, 1.f + i / SPOTS_IN_A_CIRCLE);
    if (!spot) continue;
    const std::string address = IncidentLocation::At(*GameManager::instance->cityArea, *spot)->address;
    const std::tuple found{street.empty() || StreetOf(address) == street, std::ranges::count(late, address) == 0,
                           DistanceToNearestOfType(*spot, id)};
    if (found > merit) best = spot, merit = found;
  }
  return best;
}

std::optional<engine::Vector3> SpawnIncidentClusterEventAction::FindSpot(PoiType place, float growth) const {
  if (eventPosition) return FreeSpotNear(*eventPosition, maxDistanceFromEventPosition * growth);
  const CityLocationProvider city(GameManager::instance->cityArea, {});
  if (const auto found = place == PoiType::ROAD ? nullptr : city.GetPOI(place); found && !found->unknown)
    return WithinReach(found->position);
  const auto road = city.GetPOI(PoiType::ROAD);
  if (!road || road->unknown) return std::nullopt;
  const auto spot = FreeSpotNear(road->position, maxDistanceFromEventPosition);
  return spot && IsOnBridge(*spot) ? std::nullopt : spot;
}

engine::Routine KeepSpawningIncidentsEventAction::Execute() {
  const engine::Ref<Incident> anchor =
      eventIncident_ ? eventIncident_->responseObject : GameManager::instance->callWindow->callIncident;
  if (!FirstSceneOf(anchor)) co_return engine::Log("No transform provided for KeepSpawningIncidentsEventAction");
  if (incidentToSpawn_.Count() == 0) co_return engine::Log("No incident to spawn");
  while (true) {
    const float deviation = Config::instance().devConfig.incidents->timeToIncidentDeviation;
    co_await WaitByGameplayTime(delayBetweenIncidents * engine::RandomRange(1 - deviation, 1 + deviation));
    if (active_ && FirstSceneOf(anchor)) OnTryToSpawnIncident(*this);
    Scene* scene = FirstSceneOf(anchor);
    if (!active_ || !scene) co_return;
    if (RandomFraction() < chanceToSpawn)
      co_await SpawnNear(scene->Position());
    else
      scene->incidentScene->additionalOpinion += opinionAmountForStoppedIncident;
  }
}

// Each pick looks around another spot: at an address that is taken nothing happens unless all of them are.
engine::Routine KeepSpawningIncidentsEventAction::SpawnNear(engine::Vector3 anchor) const {
  constexpr int MOST_PICKS = 20;  // the district may lack the places of some types, or of all
  constexpr int PICKS_OF_NEW = 10;
  GameManager& game = *GameManager::instance;
  const std::vector<std::string> ids = DrawInRounds(incidentToSpawn_, MOST_PICKS);
  for (int pick = 1; pick <= MOST_PICKS; ++pick) {
    const float part = staysClose ? static_cast<float>(pick) / MOST_PICKS : 1;
    const auto spot = IncidentLocation::RandomPositionNear(anchor, maxDistanceToSpawnIncident * part);
    const auto district = spot ? game.cityArea->GetDistrictForPoint({spot->x, spot->z}) : nullptr;
    const auto type = game.incidentTypes->GetIncidentTypeByID(ids[pick - 1]);
    if (!district || (pick <= PICKS_OF_NEW && game.HasIncidentOfType(type->id))) continue;
    const FoundPosition found;
    co_await district->poi->GetClosestPoiOfType(PlaceNeededBy(*type), *spot, found, SearchType::BY_ROADS_AND_DISTANCE,
                                                PositionsOfScenes());
    if (!found.responseObject) continue;
    const engine::Vector3 place = WithinReach(*found.responseObject);
    if (canHappenAt && !canHappenAt(place)) continue;
    if (pick < MOST_PICKS && IncidentLocation::IsAddressTaken(place)) continue;
    game.incidentSpawner->SpawnIncidentAt(type->id, place);
    break;
  }
}

}  // namespace corvantis
