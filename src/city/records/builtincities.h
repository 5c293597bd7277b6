// The cities that the game ships with, by id: "neubrandenburg". These read the disk and may be called on workers.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

class DistrictsData;

namespace BuiltinCities {

// Where a first campaign is played.
inline constexpr const char* FIRST = "neubrandenburg";
inline constexpr const char* CAMPAIGN[] = {FIRST};

// That one first, the others by id.
std::vector<std::string> List();
// All districts of the city; never null. Throws for an id that names none, and for a damaged file.
std::shared_ptr<DistrictsData> ReadDistricts(std::string_view id);

}  // namespace BuiltinCities
}  // namespace corvantis
