#pragma once
#include <string>

namespace corvantis {

// The text for the player's controls: some have one of their own for the classic ones.
std::string KeyForControls(const std::string& key);

}  // namespace corvantis
