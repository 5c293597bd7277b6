/*
 * Finds cheapest routes over a PathGraph with a heap of junctions, ordered by the cost so far plus
 * a lower bound for the rest. Begin sets the goal and seeds the heap, calls of Run settle
 * junctions until the goal is in front or the heap is empty, and Route walks the visits back from
 * the goal. Bends have no visits of their own; a goal that is no junction gets one extra entry.
 */
#include "map/paths/pathsearch.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace corvantis {
namespace {

constexpr double NO_WAY = std::numeric_limits<double>::infinity();
constexpr int NO_NODE = std::numeric_limits<int>::max();
constexpr int STEPS_TO_ASK = 4;  // what suits at a junction and on its roads

}  // namespace

void PathSearch::Begin(std::shared_ptr<PathGraph> graph, int start, int target, const PathRules& rules, double haste) {
  graph_ = std::move(graph), target_ = target, rules_ = rules, haste_ = haste, suits_ = nullptr;
  const int junctions = graph_->JunctionCount();
  // Bends are numbered after the junctions, so with 100 junctions a target of 40 stays 40, and 250
  // becomes the extra entry 100.
  goal_ = std::min(target, junctions);
  targetCosts_ = target < junctions ? graph_->LandmarkCostsOf(target) : graph_->LandmarkCostsOfBend(target);
  BeginAt(start);
}

// Whatever suits is reached as a bend would be, behind the last junction.
void PathSearch::Begin(std::shared_ptr<PathGraph> graph, int start, std::function<bool(const CityPointNode&)> suits,
                       const PathRules& rules, float spacing, std::function<float(const CityPointNode&)> price) {
  graph_ = std::move(graph), rules_ = rules, suits_ = std::move(suits), price_ = std::move(price), spacing_ = spacing;
  goal_ = graph_->JunctionCount();
  target_ = NO_NODE;
  BeginAt(start);
}

void PathSearch::BeginAt(int start) {
  const int junctions = graph_->JunctionCount();
  start_ = start;
  // Entries with an older number count as not reached, which spares clearing them all for each
  // search.
  ++search_;
  open_.clear();
  between_ = {};
  visits_.resize(junctions + 1);
  // Cost and Route read this entry even if nothing reaches the goal, so it must not keep the
  // result of an earlier search.
  visits_[goal_] = {.cost = NO_WAY, .search = search_};
  if (start == target_) return Reach(goal_, 0, -1, {});
  if (start < junctions) return Reach(start, 0, -1, {});
  if (Suits(start)) Reach(goal_, PriceOf(graph_->Nodes()[start]), -1, {});
  for (const auto& exit : graph_->ExitsOfBend(start)) Leave(0, -1, exit);
}

bool PathSearch::Run(int& steps) {
  while (!open_.empty()) {
    const int junction = open_.front().junction;
    // Being in the heap is not enough: a cheaper way to the goal may still turn up through the
    // junctions ahead of it.
    if (junction == goal_) return true;
    if (steps <= 0) return false;
    // The last round may take `steps` below 0, from 1 to -3 where places have to be asked about.
    steps -= suits_ ? STEPS_TO_ASK : 1;
    std::pop_heap(open_.begin(), open_.end());
    open_.pop_back();
    Visit& visit = visits_[junction];
    // A junction that was reached again more cheaply is in the heap twice; the dearer entry comes
    // later and is dropped here.
    if (visit.settled) continue;
    visit.settled = true;
    if (Suits(junction)) Reach(goal_, visit.cost + PriceOf(graph_->Nodes()[junction]), junction, {});
    for (const auto& exit : graph_->ExitsOf(junction)) Leave(visit.cost, junction, exit);
  }
  return true;
}

void PathSearch::Leave(double cost, int from, const PathGraph::Exit& exit) {
  cost += exit.cost;
  if (suits_) ReachPlacesOn(exit, cost, from);
  if (exit.bends.Contain(target_)) {
    const PathGraph::Bends way{exit.bends.first, target_};
    Reach(goal_, cost + Toll(way), from, way);
  }
  // Tolls are never below 0, so a road that is too dear without them needn't have its bends added
  // up.
  if (IsCheaper(exit.to, cost)) Reach(exit.to, cost + Toll(exit.bends) + Toll(exit.to), from, exit.bends);
}

// The junction at its end has its turn when it is settled.
void PathSearch::ReachPlacesOn(const PathGraph::Exit& exit, double cost, int from) {
  const auto [first, last] = exit.bends;
  const int step = first <= last ? 1 : -1;
  PathGraph::Bends way;
  int node = from < 0 ? start_ : from, ahead = first < 0 ? exit.to : first;
  while (true) {
    if (spacing_ > 0) ReachPlacesBetween(node, ahead, cost, from, way);
    if (ahead == exit.to) return;
    cost += Toll(ahead);
    if (cost == NO_WAY) return;
    way = {first, ahead};
    if (Suits(ahead)) Reach(goal_, cost + PriceOf(graph_->Nodes()[ahead]), from, way);
    node = std::exchange(ahead, ahead == last ? exit.to : ahead + step);
  }
}

void PathSearch::ReachPlacesBetween(int node, int ahead, double cost, int from, PathGraph::Bends bends) {
  const CityPointNode &begin = graph_->Nodes()[node], &end = graph_->Nodes()[ahead];
  const float length = IsAllowed(end) ? Distance(begin.position, end.position) : 0;
  // With a spacing of 5 and a length of 12 this tries 5 and 10, never the ends. A forbidden tag at
  // the far end makes the length 0, and nothing is tried.
  for (float way = spacing_; way < length; way += spacing_) {
    const CityPointNode place{MoveTowards(begin.position, end.position, way)};
    const double whole = suits_(place) ? cost + PriceOf(place) : NO_WAY;
    if (!IsCheaper(goal_, whole)) continue;
    Reach(goal_, whole, from, bends);
    // Has to follow Reach, which clears it for each new way to the goal.
    between_ = {place.position, ahead};
  }
}

double PathSearch::PriceOf(const CityPointNode& place) const { return price_ ? price_(place) * COST_OF_SMALL_ROAD : 0; }

bool PathSearch::IsCheaper(int junction, double cost) const {
  const Visit& visit = visits_[junction];
  return visit.search != search_ || (cost < visit.cost && !visit.settled);
}

void PathSearch::Reach(int junction, double cost, int from, PathGraph::Bends bends) {
  if (cost == NO_WAY || !IsCheaper(junction, cost)) return;
  if (junction == goal_) between_ = {};
  visits_[junction] = {.cost = cost, .from = from, .bends = bends, .search = search_, .settled = false};
  open_.push_back({cost + haste_ * LeastCostToTarget(junction), junction});
  std::push_heap(open_.begin(), open_.end());
}

// If a landmark reaches the junction for 4000 and the target for 9000, the way between them costs
// at least 5000. The largest such bound counts. Where `suits_` is set there is no single target to
// measure, so the search goes by cost alone.
double PathSearch::LeastCostToTarget(int junction) const {
  if (junction == goal_ || suits_) return 0;
  const auto& costs = graph_->LandmarkCostsOf(junction);
  float least = 0;
  for (size_t i = 0; i < costs.from.size(); ++i)
    least = std::max(least, std::max(targetCosts_.from[i] - costs.from[i], costs.to[i] - targetCosts_.to[i]));
  return least;
}

// Penalties are kept from going below 0 because the landmark bounds rest on road costs alone, and
// a discount could undercut them. With 500 for its tag and 200 for overlays, a node that has both
// adds 700.
double PathSearch::Toll(int node) const {
  const CityPointNode& entered = graph_->Nodes()[node];
  if (!entered.walkable || !IsAllowed(entered)) return NO_WAY;
  const auto penalty = [&](uint8_t tag) -> double { return std::max(rules_.tagPenalties[tag], 0); };
  return penalty(entered.tag) + (entered.overlays ? penalty(CityPointNode::OVERLAY_TAG) : 0);
}

double PathSearch::Toll(PathGraph::Bends bends) const {
  double toll = 0;
  if (bends.first >= 0)
    for (int node = std::min(bends.first, bends.last); node <= std::max(bends.first, bends.last); ++node)
      toll += Toll(node);
  return toll;
}

bool PathSearch::SettleForNearest(engine::Vector3 target) {
  double least = NO_WAY;
  for (int junction = 0; junction < graph_->JunctionCount(); ++junction) {
    // The goal's own entry may belong to this search and still have its initial, infinite cost.
    if (visits_[junction].search != search_ || visits_[junction].cost == NO_WAY) continue;
    const double distance = Distance(graph_->Nodes()[junction].position, target);
    if (distance < least) least = distance, goal_ = junction;
  }
  return least != NO_WAY;
}

std::vector<CityPointNode*> PathSearch::Route() const {
  std::vector<CityPointNode*> route;
  if (visits_[goal_].cost == NO_WAY) return route;
  const auto nodes = graph_->Nodes();
  auto add = [&](int node) { route.push_back(&nodes[node]); };
  if (between_.place) add(between_.ahead);
  for (int junction = goal_; junction >= 0; junction = visits_[junction].from) {
    if (junction < graph_->JunctionCount()) add(junction);
    const auto [first, last] = visits_[junction].bends;
    const int step = first < last ? -1 : 1;
    // Runs from last to first, as the route is built from its end: bends 20 to 22 are added as 22,
    // 21, 20.
    if (first >= 0)
      for (int node = last; node != first + step; node += step) add(node);
  }
  if (start_ >= graph_->JunctionCount()) add(start_);
  std::ranges::reverse(route);
  return route;
}

}  // namespace corvantis
