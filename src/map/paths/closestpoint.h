#pragma once
#include <memory>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

struct Path;

// Finds the target with the shortest way from the seeker.
class ClosestPoint {
 public:
  ClosestPoint(engine::Vector3 seeker, std::vector<engine::Vector3> targets)
      : seeker(seeker), targets(std::move(targets)) {}

  // Starts anew, whatever was going on.
  void SearchClosest();
  // All ways were looked for. At once when there are no targets.
  bool IsDone() const;
  // Once it is done: the way to the closest target, the first of equal ones. None where no way leads to any.
  std::shared_ptr<const Path> BestPath() const;

 private:
  engine::Vector3 seeker;
  std::vector<engine::Vector3> targets;
  std::vector<std::shared_ptr<const Path>> lastPaths;  // in the order of the targets
};

}  // namespace corvantis
