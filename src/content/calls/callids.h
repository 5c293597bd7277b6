#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

// The calls of the data folder, then those of the 911 set if asked for, then those of mods.
std::vector<std::string> GetAllCallsIds(bool with911Calls);

inline bool IsCallFrom911(std::string_view id) { return id.starts_with("c_911"); }
// "any", in whatever case, stands for a random call.
bool IsAnyCall(std::string_view id);

// The folder of a mod's call, else of the game's own. Throws std::invalid_argument for an id with other signs than
// letters, digits, _ and -.
std::filesystem::path GetCallFolder(const std::string& id);
std::filesystem::path GetShippedCallFolder(const std::string& id);

}  // namespace corvantis
