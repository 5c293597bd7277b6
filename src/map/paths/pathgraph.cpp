/*
 * Builds a road graph once from junctions and roads, then answers questions about neighbours,
 * areas, costs and nearest nodes. Junctions come first in nodes_, followed by the bends road by
 * road, so an index below JunctionCount is a junction and a bend's road is found from its number.
 * The constructor lays out exits and nodes, from which it derives areas, two-way marks, landmark
 * costs and the index of positions. Tags and walkable are read from the nodes at each question, so
 * they may change without a rebuild.
 */
#include "map/paths/pathgraph.h"

#include <algorithm>
#include <numeric>
#include <queue>
#include <stdexcept>

namespace corvantis {

using engine::Vector3;

namespace {

constexpr float UNREACHED = std::numeric_limits<float>::infinity();

std::vector<Vector3> PositionsOf(std::span<const CityPointNode> nodes) {
  std::vector<Vector3> positions;
  for (const CityPointNode& node : nodes) positions.push_back(node.position);
  return positions;
}

}  // namespace

PathGraph::PathGraph(std::span<const Vector3> junctions, std::span<const Road> roads)
    : firstExits_(junctions.size() + 1), exits_(roads.size() * 2), areas_(junctions.size(), -1) {
  size_t nodeCount = junctions.size();
  for (const Road& road : roads) {
    if (std::min(road.from, road.to) < 0 || std::max(road.from, road.to) >= JunctionCount())
      throw std::invalid_argument("A road leads to a junction that isn't there");
    nodeCount += road.bends.size();
    // Counts the exits of each junction one place further on, so that the running sum turns counts
    // into beginnings. Roads 0-1 and 1-2 give 0, 1, 2, 1 and then 0, 1, 3, 4: junction 1 owns
    // exits 1 and 2.
    ++firstExits_[road.from + 1], ++firstExits_[road.to + 1];
  }
  std::partial_sum(firstExits_.begin(), firstExits_.end(), firstExits_.begin());

  // Nodes are handed out as pointers later on, so nodes_ must not grow after the constructor.
  nodes_.reserve(nodeCount);
  for (Vector3 position : junctions) nodes_.push_back({position});
  // The next free exit of each junction; firstExits_ itself must stay as it is for ExitsOf.
  std::vector<int> next = firstExits_;
  std::vector<uint32_t> returnCosts(exits_.size());  // of each exit's road, the other way
  for (const Road& road : roads) {
    const int firstBend = static_cast<int>(nodes_.size()), bendCount = static_cast<int>(road.bends.size());
    for (Vector3 position : road.bends) nodes_.push_back({position});
    roads_.push_back({road.from, road.to, road.cost, road.reverseCost, firstBend, bendCount});
    const Bends bends = bendCount ? Bends{firstBend, firstBend + bendCount - 1} : Bends{};
    const int forward = next[road.from]++, back = next[road.to]++;
    exits_[forward] = {road.to, road.cost, bends};
    // The same road seen from its other end: the costs change places, and the bends run from last
    // to first.
    exits_[back] = {road.from, road.reverseCost, {bends.last, bends.first}};
    returnCosts[forward] = road.reverseCost, returnCosts[back] = road.cost;
  }
  FindAreas();
  FindTwoWayRoads();
  // Needs the areas, to put the landmarks into the largest one.
  MeasureLandmarks(returnCosts);
  index_ = PointIndex(PositionsOf(nodes_));
}

std::span<CityPointNode> PathGraph::BendsOf(int road) {
  return std::span(nodes_).subspan(roads_[road].firstBend, roads_[road].bendCount);
}

std::span<const PathGraph::Exit> PathGraph::ExitsOf(int junction) const {
  return std::span(exits_).subspan(firstExits_[junction], firstExits_[junction + 1] - firstExits_[junction]);
}

// With first bends 5, 8 and 8, node 8 belongs to road 2, as road 1 is straight.
int PathGraph::RoadWithBend(int node) const {
  // The last road that begins at the bend or before it; straight ones before it share its number.
  return static_cast<int>(std::ranges::upper_bound(roads_, node, {}, &Piece::firstBend) - roads_.begin()) - 1;
}

// The first exit leads back to the road's beginning, the second ahead to its end. Only what one
// direction costs more than the other is charged: with a cost of 10 and a reverse cost of 50,
// going ahead is free and going back costs 40. From bend 6 of 5 to 8, the way back passes 5, the
// way ahead 7 and 8.
std::array<PathGraph::Exit, 2> PathGraph::ExitsOfBend(int node) const {
  const Piece& road = RoadOf(node);
  const int last = road.firstBend + road.bendCount - 1;
  const uint32_t least = std::min(road.cost, road.reverseCost);
  return {Exit{road.from, road.reverseCost - least, node > road.firstBend ? Bends{node - 1, road.firstBend} : Bends{}},
          Exit{road.to, road.cost - least, node < last ? Bends{node + 1, last} : Bends{}}};
}

PathGraph::LandmarkCosts PathGraph::LandmarkCostsOfBend(int node) const {
  const Piece& road = RoadOf(node);
  const LandmarkCosts &start = landmarkCosts_[road.from], &end = landmarkCosts_[road.to];
  const auto [back, ahead] = ExitsOfBend(node);
  LandmarkCosts costs;
  for (int i = 0; i < LandmarkCosts::COUNT; ++i) {
    // Reaching the bend is charged with the whole road from either end, while leaving it has just
    // the extra cost from ExitsOfBend.
    costs.from[i] =
        std::min(start.from[i] + static_cast<float>(road.cost), end.from[i] + static_cast<float>(road.reverseCost));
    costs.to[i] = std::min(start.to[i] + static_cast<float>(back.cost), end.to[i] + static_cast<float>(ahead.cost));
  }
  return costs;
}

// A bend has no area of its own; both ends of its road lie in the same one, so either would do.
int PathGraph::AreaOf(int node) const { return areas_[node < JunctionCount() ? node : RoadOf(node).from]; }

// Gives one tag a small index of its own, replacing that of the tag before. It lists the nodes
// that have the tag at the time of the call.
void PathGraph::IndexRareTag(uint8_t tag) {
  rareTags_ = 1u << tag;
  rareNodes_.clear();
  std::vector<Vector3> positions;
  for (const CityPointNode& node : nodes_)
    if (node.tag == tag) rareNodes_.push_back(IndexOf(node)), positions.push_back(node.position);
  rareIndex_ = PointIndex(positions);
}

CityPointNode* PathGraph::Nearest(Vector3 position, const Constraint& constraint) {
  const auto suits = [&](int index) {
    const CityPointNode& node = nodes_[index];
    return (node.walkable || !constraint.walkable) && constraint.tags >> node.tag & 1 &&
           (constraint.area < 0 || constraint.area == AreaOf(index)) && (!constraint.twoWay || IsTwoWay(index));
  };
  int found = -1;
  // The small index serves only a mask with just the rare tag; any wider mask goes through all
  // nodes.
  if (constraint.tags != rareTags_)
    found = index_.Nearest(position, suits);
  else if (const int rare = rareIndex_.Nearest(position, [&](int i) { return suits(rareNodes_[i]); }); rare >= 0)
    found = rareNodes_[rare];
  // The limit itself is already too far.
  const bool isNear = found >= 0 && Distance(nodes_[found].position, position) < constraint.maxDistance;
  return isNear ? &nodes_[found] : nullptr;
}

std::vector<CityPointNode*> PathGraph::NodesWithin(const engine::Rect& ground) {
  std::vector<CityPointNode*> found;
  for (int index : index_.Within(ground)) found.push_back(&nodes_[index]);
  return found;
}

// An area is named after its lowest junction. Every road has an exit at both ends, whatever it
// costs, so a one-way road joins areas as well.
void PathGraph::FindAreas() {
  std::vector<int> open;
  for (int root = 0, largest = 0; root < JunctionCount(); ++root) {
    if (areas_[root] >= 0) continue;
    areas_[root] = root;
    int size = 0;
    for (open.push_back(root); !open.empty(); ++size) {
      const int junction = open.back();
      open.pop_back();
      for (const Exit& exit : ExitsOf(junction))
        if (areas_[exit.to] < 0) areas_[exit.to] = root, open.push_back(exit.to);
    }
    if (size > largest) largest = size, largestArea_ = root;
  }
}

void PathGraph::FindTwoWayRoads() {
  isTwoWay_.resize(nodes_.size());
  for (const Piece& road : roads_) {
    if (road.cost != road.reverseCost) continue;
    // One road with equal costs both ways is enough to make a junction two-way, even if its other
    // roads are not.
    isTwoWay_[road.from] = isTwoWay_[road.to] = true;
    std::fill_n(isTwoWay_.begin() + road.firstBend, road.bendCount, true);
  }
}

// Dijkstra's algorithm over the junctions, with the costs passed in by exit. Given the return
// costs, it walks the roads backwards and so yields the costs from each junction to the start.
// Junctions in other areas stay UNREACHED.
std::vector<float> PathGraph::LeastCosts(int start, std::span<const uint32_t> exitCosts) const {
  using Entry = std::pair<float, int>;
  std::vector<float> costs(areas_.size(), UNREACHED);
  std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
  open.emplace(costs[start] = 0, start);
  while (!open.empty()) {
    const auto [cost, junction] = open.top();
    open.pop();
    // An outdated entry: a cheaper way to this junction was found after it had been queued.
    if (cost > costs[junction]) continue;
    for (int i = firstExits_[junction]; i < firstExits_[junction + 1]; ++i) {
      const float way = cost + static_cast<float>(exitCosts[i]);
      if (way < costs[exits_[i].to]) open.emplace(costs[exits_[i].to] = way, exits_[i].to);
    }
  }
  return costs;
}

void PathGraph::MeasureLandmarks(std::span<const uint32_t> returnCosts) {
  landmarkCosts_.resize(areas_.size());
  if (areas_.empty()) return;
  // In the largest area; the other ones are small enough to do without.
  std::vector<int> sizes(areas_.size());
  for (int area : areas_) ++sizes[area];
  // Areas are numbered by one of their junctions, so the largest area's number is itself a
  // junction to begin from.
  int landmark = static_cast<int>(std::ranges::max_element(sizes) - sizes.begin());

  std::vector<uint32_t> exitCosts;
  for (const Exit& exit : exits_) exitCosts.push_back(exit.cost);
  std::vector<float> remoteness(areas_.size(), UNREACHED);  // the cost between a junction and the nearest landmark
  // Each round puts the next landmark where the nearest one so far is farthest away. On a line
  // with junctions at 0, 4 and 10 and a beginning at 4, the first landmark is at 10, the second at
  // 0 and the third at 4.
  for (int i = -1; i < LandmarkCosts::COUNT; ++i) {
    const std::vector<float> from = LeastCosts(landmark, exitCosts), to = LeastCosts(landmark, returnCosts);
    for (int j = 0; j < JunctionCount(); ++j) {
      if (from[j] == UNREACHED) {
        // Zero keeps junctions of other areas from being chosen while any in this one is farther
        // away.
        remoteness[j] = 0;
        continue;
      }
      // The very first one only serves to find the edge of the map.
      if (i >= 0) landmarkCosts_[j].from[i] = from[j], landmarkCosts_[j].to[i] = to[j];
      const float cost = std::min(from[j], to[j]);
      // Round 0 overwrites what the trial round left, since its beginning is no landmark.
      remoteness[j] = i > 0 ? std::min(remoteness[j], cost) : cost;
    }
    landmark = static_cast<int>(std::ranges::max_element(remoteness) - remoteness.begin());
  }
}

}  // namespace corvantis
