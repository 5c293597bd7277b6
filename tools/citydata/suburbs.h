// The centres from which districts grow.
#pragma once
#include <vector>

#include "citydata/districts.h"
#include "citydata/settings.h"

namespace citydata {

// Those of each district first, then the ones that the settings leave out or don't name. Throws std::runtime_error for
// a place that isn't found inside the outline.
std::vector<Suburb> SuburbsBySettings(const Extract& extract, const Paths& outline, const CitySettings& settings);
// The map's own, and further ones named after streets where too many roads would go to one.
std::vector<Suburb> SuburbsByMap(const Extract& extract, const Paths& outline, const std::vector<Road>& streets);
// Districts that are named after a station take the name of a suburb, quarter or village that lies in them.
void RenameStations(const Extract& extract, std::vector<District>& districts);

}  // namespace citydata
