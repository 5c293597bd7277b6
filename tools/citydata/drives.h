// How far squads have to drive.
#pragma once
#include <functional>
#include <vector>

#include "citydata/places.h"
#include "citydata/roads.h"

namespace citydata {

// For each district the kilometres from the nearest station of the service that has the longest way. `districtAt` tells
// the position of a district, or -1. Services without a station are left out: the game adds some where they are needed.
std::vector<double> LongestDrives(const std::vector<Road>& roads, const std::vector<Place>& places, size_t districts,
                                  const std::function<int(Point)>& districtAt);

}  // namespace citydata
