/*
 * Finds spots for scenes on the path network and moves scenes there. Candidates are snapped to the
 * nearest path node, then tested by CanSpawnAt against fire and the places of other scenes. The
 * searches give up after a fixed number of tries, so a crowded map can't hang the game. Scenes are
 * moved by writing into their Location, so whoever shares that object moves with them.
 */
#include "incidents/locations/incidentlocation.h"

#include <cmath>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "map/fire/bigfiregrid.h"
#include "map/iobjectonmap.h"
#include "map/paths/pathfinder.h"

namespace corvantis::IncidentLocation {
namespace {

using engine::Vector3;

constexpr int TRIES = 51;
constexpr float MIN_INCIDENT_DISTANCE = 0.05f, SAME_PLACE = 0.001f;

}  // namespace

std::shared_ptr<Location> At(const CityArea& city, Vector3 position) {
  const auto district = city.GetNearestDistrict(position);
  return std::make_shared<Location>(district, position, district->poi->GetClosestRoad(position));
}

// Listeners to OccupantsAsked add their own entries first. The scenes then come from the map
// objects, whose position may differ from the start location that CanSpawnAt compares.
MapOccupants Occupants() {
  MapOccupants occupants;
  GameManager* game = GameManager::instance;
  if (!game) return occupants;
  game->OccupantsAsked(occupants);
  for (const Incident* incident : game->incidentList)
    for (const auto& scene : incident->scenes) occupants.scenes.push_back(scene->Position());
  return occupants;
}

// Needs a running game.
bool CanSpawnAt(Vector3 position) {
  const auto liesThere = [&](const std::shared_ptr<IncidentScene>& scene) {
    // A scene without a location gets a gap of exactly SAME_PLACE, which fails the strict
    // comparison below, so it blocks nothing. Height is ignored: 0.0005 apart on both x and z is
    // the same place, 0.002 on either is not.
    const Vector3 gap = scene->location ? scene->location->position - position : Vector3(SAME_PLACE, 0, 0);
    return std::abs(gap.x) < SAME_PLACE && std::abs(gap.z) < SAME_PLACE;
  };
  return BigFireGrid::InCity(position).fire <= 0 &&
         std::ranges::none_of(GameManager::instance->incidentList, [&](const auto& incident) {
           return std::ranges::any_of(incident->incidentInstance->scenes, liesThere);
         });
}

Vector3 GetNearestPath(Vector3 position) {
  const CityPointNode* node = PathFinder::Current().Nearest(position);
  // Without any node the position comes back unchanged.
  return node ? node->position : position;
}

std::optional<Vector3> RandomPositionNear(Vector3 position, float maxDistance) {
  for (int i = 0; i < TRIES; ++i) {
    const float angle = static_cast<float>(engine::RandomRange(0, 361));
    const float x = position.x + std::sin(angle) * engine::RandomRange(MIN_INCIDENT_DISTANCE, maxDistance);
    const float z = position.z + std::cos(angle) * engine::RandomRange(MIN_INCIDENT_DISTANCE, maxDistance);
    // The snapped point is the one tested, as the scene would stand there. Snapping may carry it
    // beyond `maxDistance`.
    if (const Vector3 candidate = GetNearestPath({x, 0, z}); CanSpawnAt(candidate)) return candidate;
  }
  return std::nullopt;
}

// Both scenes must have a location. Only the position changes; district and road stay those of the
// old place.
bool RandomSpawnNear(IncidentScene& scene, const IncidentScene& target, float maxDistance) {
  const auto position = RandomPositionNear(target.location->position, maxDistance);
  if (position) scene.location->position = *position;
  return position.has_value();
}

void SetNearestPosition(IncidentScene& scene, Vector3 position, float radius) {
  for (int i = 0; i < TRIES; ++i) {
    const Vector3 onRoad = GetNearestPath(position);
    if (CanSpawnAt(onRoad)) {
      scene.location->position = onRoad;
      return;
    }
    // The next try starts from the node just refused, not from the original position, so the
    // search can wander farther than `radius` in all.
    position = {onRoad.x + engine::RandomRange(-radius, radius), 0, onRoad.z + engine::RandomRange(-radius, radius)};
  }
}

void SetInCityCentre(IncidentScene& scene, PoiType assignedToPOI) {
  const CityArea& city = *GameManager::instance->cityArea;
  // The centre is a point on the flat map, so its y becomes z in the world.
  const Vector3 centre{city.MapCenterPoint().x, 0, city.MapCenterPoint().y};
  const MapObjects places = city.GetPoisOfType(assignedToPOI);
  const auto nearest = std::ranges::min_element(
      places, {}, [&](const auto& place) { return engine::Distance(place->GetPoint(), centre); });
  // Unlike the searches above, this doesn't ask CanSpawnAt, so the place may already be taken.
  scene.location->position = nearest == places.end() ? centre : (*nearest)->GetPoint();
}

}  // namespace corvantis::IncidentLocation
