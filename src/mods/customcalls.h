// The calls of the player's mods. One with the id of a built-in call takes its place.
#pragma once
#include <filesystem>
#include <map>
#include <string>

namespace corvantis::CustomCalls {

// By id: the folder that holds "<id>.xml" and the call's "sounds".
inline std::map<std::string, std::filesystem::path> calls;

void Load();

}  // namespace corvantis::CustomCalls
