#pragma once
#include <cstdint>

#include "engine/base/math.h"

namespace corvantis {

// Places on the roads of the current path finder. Where it has none, a position stays as it is.
class PathfindingUtils {
 public:
  static constexpr uint32_t ROAD_MASK = 1, OFFROAD_MASK = 4;
  static constexpr float ROAD_PRIORITY = 3;

  // Among nodes whose tag is in the mask.
  static engine::Vector3 GetNearestPositionOnMap(engine::Vector3 target, uint32_t tagConstraint);
  // A place on a road, unless it lies so many times farther away than open ground.
  static engine::Vector3 ClampUnitTargetPoint(engine::Vector3 target, float roadPriority = ROAD_PRIORITY);
  // Whether a way that ends there counts as one to the target.
  static bool IsCloseEnough(engine::Vector3 end, engine::Vector3 target);
  // A junction, or a bend of a road that leaves it.
  static engine::Vector3 FindRandomPositionOnMap();
  static engine::Vector3 FindRandomPositionOnMap(engine::Vector3 currentPosition, float minRange, float maxRange,
                                                 uint32_t tagConstraint);
};

}  // namespace corvantis
