/*
 * Collects the roads upstream of a blockade breadth first, in a flat vector where a parent stands
 * before its children, then puts cars on them and takes them off. Grow and Release both walk that
 * vector from the blockade outwards and check each node against its parent, so a jam fills and
 * drains from the front.
 */
#include "simulation/traffic/jamtree.h"

#include <algorithm>
#include <unordered_set>

#include "map/roads/navconnection.h"
#include "map/roads/navigation.h"
#include "map/roads/navnode.h"
#include "map/roads/trafficcongestionupdater.h"

namespace corvantis {
namespace {

using TrafficCongestionUpdater::CarsOn;
using TrafficCongestionUpdater::IsFull;

constexpr float ROUNDING_CARS = 0.001f;  // less than this on a road is what rounding has left

// A road that starts where this one ends is the way back, so it isn't taken as a feeder.
bool BacksUpOnto(const NavConnection& incoming, const NavConnection& road) {
  return incoming.from != road.to && !incoming.from->offroad && !incoming.to->offroad && !incoming.ignoreForTraffic;
}

}  // namespace

JamTree::JamTree(NavConnection& blocked, float maxLength, float sizeFactor)
    : nodes_{{.road = &blocked, .jamLength = blocked.lengthM}} {
  std::unordered_set<const NavConnection*> taken{&blocked};
  for (int i = 0; i < std::ssize(nodes_); ++i) {
    // A copy, since push_back below may move the nodes and leave a reference dangling.
    const JamNode node = nodes_[i];
    // The road that reaches the limit is kept, but nothing behind it: with 500 m, roads of 300 and
    // 250 m both stay.
    if (node.jamLength >= maxLength) continue;
    for (NavConnection* incoming : node.road->from->ingress)
      if (BacksUpOnto(*incoming, *node.road) && taken.insert(incoming).second)
        nodes_.push_back({incoming, i, node.jamLength + incoming->lengthM, node.depth + 1});
  }
  // The last node is the deepest. With depths 0 to 3 and a factor of 0.5, levels is 2 and depths 0
  // and 1 stay. Only the tail goes, so the parent indexes remain valid.
  const float levels = static_cast<float>(nodes_.back().depth + 1) * sizeFactor;
  std::erase_if(nodes_, [&](const JamNode& node) { return static_cast<float>(node.depth) >= levels; });
}

void JamTree::Grow(float cars) {
  for (JamNode& node : nodes_) {
    // A parent that fills up in this pass already lets its children gain cars in the same pass.
    if (IsFull(*node.road) || (node.parent >= 0 && !IsFull(*nodes_[node.parent].road))) continue;
    // The measured difference is booked, not `cars`, so that Release gives back no more than the
    // road took on.
    const float before = CarsOn(*node.road);
    Navigation::IncreaseCongestion(*node.road, cars);
    node.cars += CarsOn(*node.road) - before;
  }
}

void JamTree::Release(float cars) {
  for (JamNode& node : nodes_) {
    // A parent emptied in this pass no longer holds its children back, so one call with a huge
    // number empties the whole tree.
    if (node.cars <= 0 || (node.parent >= 0 && nodes_[node.parent].cars > 0)) continue;
    const float leaving = std::min(cars, node.cars);
    node.cars -= leaving;
    Navigation::DecreaseCongestion(*node.road, leaving);
    // Sweeps away a rounding rest, but only when the road's total is that small: the cars of
    // another jam stay.
    if (node.cars <= 0 && CarsOn(*node.road) < ROUNDING_CARS) std::ranges::fill(node.road->congestion, 0);
  }
}

bool JamTree::IsEmpty() const {
  return std::ranges::none_of(nodes_, [](const JamNode& node) { return node.cars > 0; });
}

}  // namespace corvantis
