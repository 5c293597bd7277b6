// What the player's mods change about incidents: their types, how often they happen, and the icons of their works.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/collections/tuple.h"
#include "map/records/countryincidents.h"

namespace corvantis {

class StringToSprite;

namespace IncidentsOverrides {

// Each list replaces the whole one of the country or the district.
inline std::map<std::string, std::vector<IncidentPopularityOverride>> countryPopularities;
inline std::map<int64_t, std::vector<IncidentPopularityOverride>> districtsPopularities;

// The text and the name of each file with incident types, in the order in which they load.
inline std::vector<Tuple<std::string, std::string>> modsIncidents;

void LoadIncidents();
void LoadPopularities();
// Unlike with all else, the mod that loads first wins.
void LoadWorksIcons(StringToSprite& pictures);

}  // namespace IncidentsOverrides
}  // namespace corvantis
