#pragma once
#include <stdexcept>
#include <string>

namespace corvantis {

// Why a map can't be made: what() is for the log, the key names the text for the player.
class MapFailure : public std::runtime_error {
 public:
  MapFailure(const char* textKey, const std::string& reason) : std::runtime_error(reason), textKey(textKey) {}

  const char* const textKey;
};

}  // namespace corvantis
