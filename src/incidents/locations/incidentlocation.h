// Free positions on the roads of the running game. Those that take a scene move its location.
#pragma once
#include <optional>

#include "city/poi/poitype.h"
#include "engine/base/math.h"

namespace corvantis {

class IncidentScene;

namespace IncidentLocation {

// No scene of any incident lies there.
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
