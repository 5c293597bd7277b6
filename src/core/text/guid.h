#pragma once
#include <string>

namespace corvantis {

// Drawn from the game's chance: a game that is replayed draws the same again, so callers check that it is free.
std::string NewGuid();

}  // namespace corvantis
