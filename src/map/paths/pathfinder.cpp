/*
 * Queues questions for routes and works through them within a budget of steps for each Update. Ask
 * puts a question in the queue; Update takes the first, Begin finds its end nodes and starts the
 * search, and End writes the answer into the Path that the asker holds. A route between two places
 * may be searched twice, the second time from and to two-way streets near its ends. One PathSearch
 * serves the whole queue, so a question being searched has to stay at the front until it is done
 * or dropped.
 */
#include "map/paths/pathfinder.h"

#include "core/update/runninggame.h"
#include "engine/base/clock.h"
#include "map/paths/path.h"

namespace corvantis {
namespace {

using engine::Vector3;

// Junctions looked at in a frame at most: two to three milliseconds, and 200 orders at once have their routes in ten.
constexpr int STEPS_A_FRAME = 22000;
// What it takes to find both ends of a route, in the same measure.
constexpr int STEPS_TO_BEGIN = 30;
// While many wait, a route that is a little longer than the best will do.
constexpr size_t LONG_QUEUE = 16;
constexpr double HASTE_IN_A_QUEUE = 1.3;
constexpr double LONGEST_DELAY = 1;  // real seconds

// A house beside a one-way road, such as the ramp of a bridge, may be reached sooner from the street behind it.
constexpr float BESIDE_THE_ROAD = 0.02f, NEXT_STREET = 0.25f;
// Ground between a place and its node is priced like a small road, so that it can be added to the
// cost of a route.
constexpr double OFF_ROAD_COST = PathSearch::COST_OF_SMALL_ROAD;

// Doesn't ask for walkable nodes, so closed ones count as well.
constexpr PathGraph::Constraint ANY{.walkable = false};

// Gives the nearest node itself if it is on a two-way street, if the place is practically on it,
// or if no two-way node is within reach. The constraint is a copy, so the caller's stays as it
// was.
CityPointNode* OnTwoWayStreet(PathGraph& graph, CityPointNode& nearest, Vector3 place,
                              PathGraph::Constraint constraint) {
  if (graph.IsTwoWay(graph.IndexOf(nearest)) || Distance(nearest.position, place) < BESIDE_THE_ROAD) return &nearest;
  constraint.twoWay = true;
  constraint.maxDistance = NEXT_STREET;
  CityPointNode* other = graph.Nearest(place, constraint);
  return other ? other : &nearest;
}

std::vector<PathFinder*> alive;

}  // namespace

PathFinder::PathFinder() { alive.push_back(this); }
// Removed by value, so path finders may go in any order, and the latest one left becomes current
// again.
PathFinder::~PathFinder() { std::erase(alive, this); }
// At least one must be alive; ask Exists first where that isn't sure.
PathFinder& PathFinder::Current() { return *alive.back(); }
bool PathFinder::Exists() { return !alive.empty(); }

std::shared_ptr<const Path> PathFinder::StartPath(Vector3 start, Vector3 target, const PathRules& rules,
                                                  uint32_t graphMask) {
  return Ask({.start = start, .target = target, .graphMask = graphMask, .rules = rules});
}

std::shared_ptr<const Path> PathFinder::StartPathToNearest(Vector3 start,
                                                           std::function<bool(const CityPointNode&)> suits,
                                                           const PathRules& rules, uint32_t graphMask, float spacing,
                                                           std::function<float(const CityPointNode&)> price) {
  // There is no target yet; with the start in its place, the question adds nothing to the distance
  // in the counters.
  return Ask({.start = start,
              .target = start,
              .suits = std::move(suits),
              .spacing = spacing,
              .price = std::move(price),
              .graphMask = graphMask,
              .rules = rules});
}

// Looking for the nearest place takes many times as long as a route, so routes overtake it for a while.
std::shared_ptr<const Path> PathFinder::Ask(Path question) {
  ++counters.started;
  question.askedAt = engine::TheClock().Time();
  auto place = questions_.end();
  // A route asked for at 10.4 passes a search for the nearest place asked for at 9.9, but not one
  // from 9.3, which has waited for over a second. It never passes another route.
  const auto isOvertaken = [&](const Path& other) {
    return !question.suits && other.suits && question.askedAt - other.askedAt < LONGEST_DELAY;
  };
  while (place > questions_.begin() + isSearching_ && isOvertaken(*place[-1])) --place;
  return *questions_.insert(place, std::make_shared<Path>(std::move(question)));
}

void PathFinder::Update() {
  for (int steps = STEPS_A_FRAME; steps > 0 && !questions_.empty();) {
    Path& path = *questions_.front();
    // The queue holds one reference itself; a second one means that somebody still waits for the
    // answer.
    const bool isWanted = questions_.front().use_count() > 1;
    if (isWanted && !isSearching_) {
      steps -= STEPS_TO_BEGIN;
      isSearching_ = Begin(path);
    }
    if (isWanted && isSearching_) {
      // Out of steps: isSearching_ stays true, so the next frame goes on with this search instead
      // of beginning it anew.
      if (!search_.Run(steps)) return;
      // The second search runs on what is left of this frame's steps.
      if (!path.suits && TryOtherStreets(path)) continue;
      End(path);
    }
    // Reached by answered, failed and dropped questions alike. The path must be complete by now,
    // since askers read it as soon as they see isDone.
    path.isDone = true;
    Count(path);
    isSearching_ = false;
    questions_.pop_front();
  }
}

bool PathFinder::Begin(Path& path) {
  PathGraph::Constraint constraint{.tags = path.rules.traversableTags};
  const Place start = FindNearest(path.start, constraint, path.graphMask);
  if (!start.node) {
    path.errorLog = "No node to start from";
    return false;
  }
  path.graph = start.graph;
  if (path.suits) {
    // Taken for granted here; End takes it back if the search finds no way.
    path.reachesTarget = true;
    search_.Begin(path.graph, path.graph->IndexOf(*start.node), path.suits, path.rules, path.spacing, path.price);
    return true;
  }
  const auto areaOf = [&](const CityPointNode* node) { return path.graph->AreaOf(path.graph->IndexOf(*node)); };
  CityPointNode* target = path.graph->Nearest(path.target, constraint);
  if (!target) {
    path.errorLog = "No node near the target";
    return false;
  }
  constraint.area = areaOf(start.node);
  path.reachesTarget = areaOf(target) == constraint.area;
  // The nearest node can't be reached by road, so the route leads to the nearest one in the
  // start's own area, and reachesTarget stays false.
  if (!path.reachesTarget) target = path.graph->Nearest(path.target, constraint);
  // Comes after the area is set, so that the other ends are joined with the start too.
  otherEnds_ = {OnTwoWayStreet(*path.graph, *start.node, path.start, constraint),
                OnTwoWayStreet(*path.graph, *target, path.target, constraint)};
  Search(path, {start.node, target});
  return true;
}

// The queue still contains the question itself, so haste begins with 16 others waiting behind it.
void PathFinder::Search(const Path& path, const Ends& ends) {
  ends_ = ends;
  search_.Begin(path.graph, path.graph->IndexOf(*ends.start), path.graph->IndexOf(*ends.target), path.rules,
                questions_.size() > LONG_QUEUE ? HASTE_IN_A_QUEUE : 1);
}

// True where another search has begun. Of two ways the path gets the cheaper one.
bool PathFinder::TryOtherStreets(Path& path) {
  // Both searches are compared by their whole way, including the ground from the start to the
  // first node and from the last node to the target.
  const double cost = search_.Cost() + OFF_ROAD_COST * (Distance(ends_.start->position, path.start) +
                                                        Distance(ends_.target->position, path.target));
  // Either the second search is over or there was no need for one. Emptied nodes make End take the
  // route of the search that ran last; otherwise the first route stays.
  if (ends_ == otherEnds_) {
    if (cost < cost_) path.nodes.clear();
    return false;
  }
  path.nodes = search_.Route();
  if (path.nodes.empty()) return false;
  cost_ = cost;
  Search(path, otherEnds_);
  return true;
}

void PathFinder::End(Path& path) {
  // Nodes already there are the first route, which proved no dearer than the second.
  if (path.nodes.empty()) path.nodes = search_.Route();
  // Areas know nothing of tags: a street may lie beyond paths that this mover can't take.
  if (path.nodes.empty() && !path.suits && path.rules.traversableTags != ANY.tags &&
      search_.SettleForNearest(path.target))
    path.nodes = search_.Route(), path.reachesTarget = false;
  for (const CityPointNode* node : path.nodes) path.vectorPath.push_back(node->position);
  if (const auto place = search_.PlaceBetween()) path.vectorPath.back() = *place;
  // Overrides what Begin assumed from the areas or for a search without a target.
  if (path.nodes.empty()) path.errorLog = "No way leads to the target", path.reachesTarget = false;
}

// Failed and dropped questions count too, with the time they spent in the queue.
void PathFinder::Count(const Path& path) {
  const double time = engine::TheClock().Time() - path.askedAt;
  counters.time.Add(time);
  if (TheGame().IsInMidDuty()) counters.timeInMidDuty.Add(time);
  counters.longestTime = std::max(counters.longestTime, time);
  counters.nodes += std::ssize(path.nodes);
  counters.distance += Distance(path.start, path.target);
}

PathFinder::Place PathFinder::FindNearest(Vector3 position, const PathGraph::Constraint& constraint,
                                          uint32_t graphMask) const {
  Place nearest;
  for (size_t i = 0; i < graphs.size(); ++i) {
    // Bit 0 stands for the first graph: a mask of 1 asks only that one, a mask of 2 only the
    // second. Of equally near nodes, the one in the earlier graph wins.
    CityPointNode* node = graphMask >> i & 1 ? graphs[i]->Nearest(position, constraint) : nullptr;
    if (node && (!nearest.node || Distance(node->position, position) < Distance(nearest.node->position, position)))
      nearest = {graphs[i], node};
  }
  return nearest;
}

CityPointNode* PathFinder::Nearest(Vector3 position, const PathGraph::Constraint& constraint,
                                   uint32_t graphMask) const {
  CityPointNode* suitable = FindNearest(position, constraint, graphMask).node;
  return suitable ? suitable : FindNearest(position, ANY, graphMask).node;
}

CityPointNode* PathFinder::NearestJoined(Vector3 start, Vector3 target, const PathRules& rules,
                                         uint32_t graphMask) const {
  PathGraph::Constraint constraint{.tags = rules.traversableTags};
  const auto [graph, node] = FindNearest(start, constraint, graphMask);
  if (!node) return nullptr;
  // Limits the second look to the start's graph and area; a nearer node on an island of roads is
  // passed over.
  constraint.area = graph->AreaOf(graph->IndexOf(*node));
  return graph->Nearest(target, constraint);
}

}  // namespace corvantis
