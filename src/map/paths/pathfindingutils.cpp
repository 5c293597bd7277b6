/*
 * Turns positions into places on the road graphs by asking the current path finder for the nearest
 * node that fits. The functions keep no state of their own, but a path finder must exist for all
 * of them except IsCloseEnough.
 */
#include "map/paths/pathfindingutils.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/math/vectors.h"
#include "engine/base/chance.h"
#include "map/paths/pathfinder.h"

namespace corvantis {

using engine::RandomRange;
using engine::Vector3;

// If no node has a wanted tag, the path finder gives the nearest one with any tag, so the result
// may lie outside the mask.
Vector3 PathfindingUtils::GetNearestPositionOnMap(Vector3 target, uint32_t tagConstraint) {
  const CityPointNode* node = PathFinder::Current().Nearest(target, {.tags = tagConstraint});
  return node ? node->position : target;
}

Vector3 PathfindingUtils::ClampUnitTargetPoint(Vector3 target, float roadPriority) {
  const Vector3 road = GetNearestPositionOnMap(target, ROAD_MASK);
  const Vector3 offroad = GetNearestPositionOnMap(target, OFFROAD_MASK);
  // With a priority of 3 and open ground 2 away, a road is taken up to a distance of 6.
  return Distance(target, road) > Distance(target, offroad) * roadPriority ? offroad : road;
}

bool PathfindingUtils::IsCloseEnough(Vector3 end, Vector3 target) {
  // The setting is a squared distance.
  return ToVector2WithoutY(end - target).SquaredLength() <=
         Config::instance().devConfig.game->maxDistanceFromTargetToFindPath;
}

Vector3 PathfindingUtils::FindRandomPositionOnMap() {
  const auto& graphs = PathFinder::Current().graphs;
  if (graphs.empty() || graphs[0]->JunctionCount() == 0) return {};
  const PathGraph& roads = *graphs[0];
  int node = RandomRange(0, roads.JunctionCount());
  const auto exits = roads.ExitsOf(node);
  if (RandomRange(0, 2) == 1 && !exits.empty()) {
    const auto [first, last] = exits[RandomRange(0, static_cast<int>(exits.size()))].bends;
    // Bends seen from the road's far end run backwards, hence the min and max. A straight road has
    // none, and the junction stays.
    if (first >= 0) node = RandomRange(std::min(first, last), std::max(first, last) + 1);
  }
  return roads.Nodes()[node].position;
}

Vector3 PathfindingUtils::FindRandomPositionOnMap(Vector3 currentPosition, float minRange, float maxRange,
                                                  uint32_t tagConstraint) {
  // The range holds for the random point; the node nearest to it may lie outside.
  return GetNearestPositionOnMap(OffsetInRandomRangeXZ(currentPosition, minRange, maxRange), tagConstraint);
}

}  // namespace corvantis
