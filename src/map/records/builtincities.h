// The installed cities, by id: "neubrandenburg" ships with the game, "my_bath_8083_5452" is one that the player added.
// These read the disk and may be called on workers.
#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

class DistrictsData;

namespace BuiltinCities {

// Where a first campaign is played.
inline constexpr const char* FIRST = "neubrandenburg";
inline constexpr const char* CAMPAIGN[] = {FIRST, "aachen", "vancouver", "newport"};
// Too small to be offered; the tests play in it.
inline constexpr const char* UNLISTED = "oswego";
inline constexpr const char* PLAYERS_PREFIX = "my_";

std::filesystem::path PlayersFolder();
// Where the tiles of a city are; without an id, those that belong to none. Throws for an id that is no plain name.
std::filesystem::path MapFolder(std::string_view id);

// That one first, the others by id.
std::vector<std::string> List();
std::filesystem::path DistrictsFile(std::string_view id);
// All districts of the city; never null. Throws for an id that names none, and for a damaged file.
std::shared_ptr<DistrictsData> ReadDistricts(std::string_view id);

}  // namespace BuiltinCities
}  // namespace corvantis
