#pragma once

namespace corvantis::Vars {

inline constexpr const char* MAPS_VERSION = "1.0";  // in the names of shipped and cached files of maps

}  // namespace corvantis::Vars
