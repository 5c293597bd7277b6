#pragma once
#include <string>

namespace corvantis::Version {

// What servers and reports are told.
inline std::string GetBuildVersion() { return "v0.0-7184"; }

}  // namespace corvantis::Version
