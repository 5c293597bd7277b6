#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "map/paths/pathrules.h"

namespace corvantis {

struct CityPointNode;
class PathGraph;

// A question for a route. The path finder fills in the answer later; whoever asked looks here once a frame.
struct Path {
  engine::Vector3 start, target;
  std::function<bool(const CityPointNode&)> suits = {};   // where set, it leads to the nearest of these instead
  float spacing = 0;                                      // where set, also to places so far apart between two nodes
  std::function<float(const CityPointNode&)> price = {};  // where set, such a place counts as that much farther away
  uint32_t graphMask = ~0u;
  PathRules rules;
  double askedAt = 0;

  bool isDone = false;
  std::string errorLog;  // why there is no route; empty where there is one
  // False where roads lead only to some other place near the target, or nowhere.
  bool reachesTarget = false;
  std::vector<CityPointNode*> nodes;
  std::vector<engine::Vector3> vectorPath;  // their positions; the last may be a place on the way to its node
  std::shared_ptr<PathGraph> graph;         // keeps the nodes

  float GetTotalLength() const;
};

}  // namespace corvantis
