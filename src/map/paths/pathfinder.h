#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "core/collections/mean.h"
#include "map/paths/pathgraph.h"
#include "map/paths/pathsearch.h"

namespace corvantis {

struct Path;

// For the log at a duty's end. Times are real seconds from question to answer.
struct RouteCounters {
  int64_t started = 0, nodes = 0;
  Mean time, timeInMidDuty;
  double longestTime = 0;
  double distance = 0;  // as the crow flies
};

// Answers questions for routes on the main thread, a share in each frame.
class PathFinder {
 public:
  PathFinder();
  ~PathFinder();
  PathFinder(const PathFinder&) = delete;
  PathFinder& operator=(const PathFinder&) = delete;
  static PathFinder& Current();  // the one made last
  static bool Exists();

  // The road graph first. Masks have a bit for each.
  std::vector<std::shared_ptr<PathGraph>> graphs;
  RouteCounters counters;

  // From the node nearest to the start to the one nearest to the target that can be reached.
  // A question that nobody holds any more is dropped.
  std::shared_ptr<const Path> StartPath(engine::Vector3 start, engine::Vector3 target, const PathRules& rules = {},
                                        uint32_t graphMask = ~0u);
  // From there to the node nearest by road that suits. With a spacing, also to a place between two nodes. With a price,
  // a place counts as that much farther away.
  std::shared_ptr<const Path> StartPathToNearest(engine::Vector3 start, std::function<bool(const CityPointNode&)> suits,
                                                 const PathRules& rules = {}, uint32_t graphMask = ~0u,
                                                 float spacing = 0,
                                                 std::function<float(const CityPointNode&)> price = {});
  // Once a frame.
  void Update();

  // Where no node suits, the nearest of all; null without any.
  CityPointNode* Nearest(engine::Vector3 position, const PathGraph::Constraint& constraint = {},
                         uint32_t graphMask = ~0u) const;
  // Only among nodes that roads join with the start, though flames may close these on the way. Null without any.
  CityPointNode* NearestJoined(engine::Vector3 start, engine::Vector3 target, const PathRules& rules,
                               uint32_t graphMask) const;

 private:
  struct Place {
    std::shared_ptr<PathGraph> graph;
    CityPointNode* node = nullptr;
  };
  Place FindNearest(engine::Vector3 position, const PathGraph::Constraint& constraint, uint32_t graphMask) const;
  struct Ends {
    CityPointNode *start, *target;
    bool operator==(const Ends&) const = default;
  };
  std::shared_ptr<const Path> Ask(Path question);
  bool Begin(Path& path);
  void Search(const Path& path, const Ends& ends);
  bool TryOtherStreets(Path& path);
  void End(Path& path);
  void Count(const Path& path);

  std::deque<std::shared_ptr<Path>> questions_;
  bool isSearching_ = false;  // for the first question
  Ends ends_, otherEnds_;
  double cost_ = 0;  // of the way between the first ends
  PathSearch search_;
};

}  // namespace corvantis
