#pragma once
#include <array>
#include <cstdint>

namespace corvantis {

// Where a mover may drive and what it would rather avoid, by the tags of the nodes.
struct PathRules {
  uint32_t traversableTags = ~0u;         // a bit for each tag
  std::array<int, 32> tagPenalties = {};  // added for each node entered; below 0 counts as 0
};

}  // namespace corvantis
