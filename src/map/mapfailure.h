#pragma once
#include <stdexcept>
#include <string>

namespace corvantis {

// Why a map can't be made: what() is for the log, the key names the text for the player.
class MapFailure : public std::runtime_error {
 public:
  static constexpr const char* DATA_MISSING = "text.descriptions.map_data_missing";
  static constexpr const char* TOWN_REMOVED = "text.descriptions.map_town_removed";  // one that the player added
  static constexpr const char* NOT_ENOUGH_ROADS = "text.descriptions.map_not_enough_roads";
  static constexpr const char* DAMAGED = "text.descriptions.map_damaged";

  MapFailure(const char* textKey, const std::string& reason) : std::runtime_error(reason), textKey(textKey) {}

  const char* const textKey;
};

}  // namespace corvantis
