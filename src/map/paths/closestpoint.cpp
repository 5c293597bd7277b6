/*
 * Asks the path finder for a route to each target, all at once, and compares their lengths when
 * the last answer is in.
 */
#include "map/paths/closestpoint.h"

#include <algorithm>

#include "map/paths/path.h"
#include "map/paths/pathfinder.h"

namespace corvantis {

void ClosestPoint::SearchClosest() {
  // Letting go of the old paths lets the path finder drop those still unanswered.
  lastPaths.clear();
  for (engine::Vector3 target : targets) lastPaths.push_back(PathFinder::Current().StartPath(seeker, target));
}

bool ClosestPoint::IsDone() const { return std::ranges::all_of(lastPaths, &Path::isDone); }

std::shared_ptr<const Path> ClosestPoint::BestPath() const {
  std::shared_ptr<const Path> best;
  if (!IsDone()) return best;
  for (const auto& path : lastPaths)
    if (path->reachesTarget && (!best || path->GetTotalLength() < best->GetTotalLength())) best = path;
  return best;
}

}  // namespace corvantis
