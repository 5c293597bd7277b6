#pragma once
#include <optional>

#include "engine/base/math.h"

namespace corvantis {

class CityArea;
class IncidentScene;

// Settles the location of a scene that is about to appear: the given position, else its own, else any road.
// False, and logged, where there is none.
bool PlaceScene(IncidentScene& scene, const CityArea& city, std::optional<engine::Vector3> position);

// Some places are reached only by footpaths, or by roads that leave the map on the way, and a squad refuses a way that
// ends far from its scene. For those it gives the nearest point of a street.
engine::Vector3 WithinReach(engine::Vector3 position);

}  // namespace corvantis
