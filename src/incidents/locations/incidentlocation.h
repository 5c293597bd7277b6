// Free positions on the roads of the running game. Those that take a scene move its location.
#pragma once
#include <memory>
#include <optional>

#include "city/poi/mapoccupants.h"
#include "city/poi/poitype.h"
#include "engine/base/math.h"

namespace corvantis {

class CityArea;
class IncidentScene;
class Location;

namespace IncidentLocation {

// With the closest road of its district.
std::shared_ptr<Location> At(const CityArea& city, engine::Vector3 position);

// The units, and where scenes are now. Empty without a game.
MapOccupants Occupants();
// No scene of any incident began there or will, and no fire burns.
bool CanSpawnAt(engine::Vector3 position);
engine::Vector3 GetNearestPath(engine::Vector3 position);
std::optional<engine::Vector3> RandomPositionNear(engine::Vector3 position, float maxDistance);

// Where these find nothing the scene stays.
bool RandomSpawnNear(IncidentScene& scene, const IncidentScene& target, float maxDistance);
void SetNearestPosition(IncidentScene& scene, engine::Vector3 position, float radius);
// At the place of that kind that is nearest to the centre, else at the centre itself.
void SetInCityCentre(IncidentScene& scene, PoiType assignedToPOI);

}  // namespace IncidentLocation
}  // namespace corvantis
