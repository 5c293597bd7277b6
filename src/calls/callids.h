#pragma once
#include <string>
#include <vector>

namespace corvantis {

// The calls of the data folder; those of the 911 set follow where they are asked for, then the mods' own.
std::vector<std::string> GetAllCallsIds(bool with911Calls);

}  // namespace corvantis
