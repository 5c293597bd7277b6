// Directions on the map, and roads at a distance or at its edge.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class Location;
struct PoiInfo;

namespace Bearings {

// "east", "west", "north" or "south", whichever is nearest.
std::string CompassWord(engine::Vector3 direction);
// Of a word that ends in one of these, such as "w_east". Its length is 1.
std::optional<engine::Vector3> DirectionOf(std::string_view word);

// The answers that name a side of the map: "w_east" and so on.
std::vector<std::string> Sides();
// Where a road leaves the map on that side.
PoiInfo BorderRoadAt(std::string_view side);

// A road about so far from the point, or as nearly so as the city allows.
std::shared_ptr<Location> RoadAtDistance(engine::Vector3 from, float distance);

}  // namespace Bearings
}  // namespace corvantis
