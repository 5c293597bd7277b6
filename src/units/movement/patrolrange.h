#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

inline constexpr float MIN_PATROL_RANGE = 0.6f, MAX_PATROL_RANGE = 0.9f;

// The junctions that are far enough from here to be worth the drive, or all of them if none is.
inline std::vector<engine::Vector3> PatrolTargets(const std::vector<engine::Vector3>& junctions, engine::Vector3 here) {
  auto targets = junctions;
  std::erase_if(targets, [&](engine::Vector3 junction) { return engine::Distance(junction, here) < MIN_PATROL_RANGE; });
  return targets.empty() ? junctions : targets;
}

}  // namespace corvantis
