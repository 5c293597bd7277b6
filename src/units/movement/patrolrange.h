#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class District;

inline constexpr float MIN_PATROL_RANGE = 0.6f, MAX_PATROL_RANGE = 0.9f;
inline constexpr float SAME_PLACE = 0.01f;

// Those of the junctions that are worth the way from here; where none is, all but the one at which the unit stands.
inline std::vector<engine::Vector3> PatrolTargets(const std::vector<engine::Vector3>& junctions, engine::Vector3 here) {
  for (const float least : {MIN_PATROL_RANGE, SAME_PLACE}) {
    auto targets = junctions;
    std::erase_if(targets, [&](engine::Vector3 junction) { return engine::Distance(junction, here) < least; });
    if (!targets.empty()) return targets;
  }
  return junctions;
}

// None on a motorway, from which the next corner may be many kilometers away.
std::vector<engine::Vector3> JunctionsInRange(const District& district, engine::Vector3 position);
// The place itself, unless it lies on a motorway.
engine::Vector3 StreetNear(engine::Vector3 place, const District& district);

}  // namespace corvantis
