#pragma once
#include <optional>

#include "engine/base/math.h"

namespace corvantis {

class CityArea;
class IncidentScene;

// Settles the location of a scene that is about to appear: the given position, else its own, else any road.
// False, and logged, where there is none.
bool PlaceScene(IncidentScene& scene, const CityArea& city, std::optional<engine::Vector3> position);

// The position, or the nearest point of a street if that is too far away: a squad refuses a way that ends far from its
// scene. So it is with places that only footpaths reach, or roads that leave the map on the way.
engine::Vector3 WithinReach(engine::Vector3 position);

}  // namespace corvantis
