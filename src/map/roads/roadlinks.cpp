/*
 * Collects routes into junctions, directed roads and path roads, with their costs, for RoadGraph
 * to take over. The constructor looks through the whole list to learn which junctions lie on
 * streets; after that, Add handles one route at a time. The indices must keep in step: a junction
 * has the same place in junctions_ and points_, and road i owns the directions 2i and 2i + 1.
 */
#include "map/roads/roadlinks.h"

#include <algorithm>
#include <cmath>

#include "config/config.h"
#include "config/gameconfig.h"
#include "map/data/osmroute.h"
#include "map/roads/trafficcongestionupdater.h"

namespace corvantis {
namespace {

using engine::Vector3;

constexpr float CONGESTION_CELL_M = 200;
constexpr float MOST_CELLS = 1000;  // no real road needs more; a forged one must not take all memory
// What the search pays on top of its cost for a path between two streets, where no off-road junction keeps cars out.
constexpr float SHORTCUT_TOLL = 1e6;

// Rounds to three decimals: 1.23456 becomes 1.235.
Vector3 InThousandths(Vector3 p) {
  return Vector3{std::nearbyint(p.x * 1000), std::nearbyint(p.y * 1000), std::nearbyint(p.z * 1000)} / 1000;
}

// Class 0 gives 1, class 12 gives (10 + 4) / 10 = 1.4, and from 30 on it is 3. Negative classes
// count as 50 and so give 3 too.
float ClassFactor(int roadClass) {
  float value = roadClass >= 0 ? static_cast<float>(roadClass) : 50;
  if (value < 30) value = 10 + 10 * value / 30;
  return std::clamp(value / 10, 0.1f, 3.f);
}

// The detour factor runs from 1 to 2, and is 4 as soon as one end is off-road. The least span
// keeps a loop from being free: on a street of class 12 it costs about 0.015 * 1000 * 1.4 * 2 =
// 42.
float BaseCost(const OsmRoute& route, const NavNode& from, const NavNode& to) {
  const float span = Distance(from.position, to.position);
  float detour = span > 0 ? 1 + std::clamp(route.lengthM / span / 32000, 0.f, 1.f) : 2;
  if (from.offroad || to.offroad) detour = 4;
  return std::max(span, 0.015f) * 1000 * ClassFactor(route.roadClass) * detour;
}

// Map data from outside may hold any number.
uint32_t Truncated(float cost) { return cost < 4e9f ? static_cast<uint32_t>(std::max(cost, 0.f)) : 4'000'000'000; }

// Ways of negative class are open in both directions, whatever their flag says.
bool IsOneWay(const OsmRoute& route) { return route.isOneWay && route.roadClass >= 0; }

float ReverseFactor(const OsmRoute& route) {
  return IsOneWay(route) ? static_cast<float>(Config::instance().devConfig.game->units.navConnectionMaxCost) : 1;
}

}  // namespace

// A way of class 40 is linked with a districtId and left out without one. Routes without
// coordinates are out in either case, which lets Add take the first and last point unchecked.
bool RoadLinks::IsLinked(const OsmRoute& route) {
  return !route.worldCoordinates.empty() && (route.districtId || (route.roadClass != -50 && route.roadClass < 35));
}

// Must see every route before the first Add, since JunctionFor settles `offroad` for good when it
// first meets an id.
RoadLinks::RoadLinks(const OsmRoutes& routes) {
  for (const auto& route : routes)
    if (IsLinked(*route) && route->roadClass >= 0) onStreets_.insert({route->source, route->target});
}

void RoadLinks::Add(const OsmRoute& route) {
  if (!IsLinked(route)) return;
  const std::vector<Vector3>& line = route.worldCoordinates;
  PathGraph::Road road{.from = JunctionFor(route.source, line.front()), .to = JunctionFor(route.target, line.back())};
  for (size_t i = 1; i + 1 < line.size(); ++i) road.bends.push_back(InThousandths(line[i]));

  // Taken only after both JunctionFor calls, as these may grow junctions_ and move its elements.
  const NavNode &from = junctions_[road.from], &to = junctions_[road.to];
  const float base = BaseCost(route, from, to), factor = ReverseFactor(route);
  // Truncated caps the cost at 4'000'000'000, which still fits into 32 bits. A NaN fails its
  // comparison and gets the cap too.
  AddDirection(route, false, Truncated(base));
  AddDirection(route, true, Truncated(factor * base));

  // Goes into the path search's costs alone; the two directions above keep theirs without it.
  const float toll = route.roadClass < 0 && !from.offroad && !to.offroad ? SHORTCUT_TOLL : 0;
  road.cost = Truncated(base + toll);
  road.reverseCost = Truncated(factor * base + toll);
  roads_.push_back(std::move(road));
}

// The first route to name an id fixes the junction's position; later ones get the same index back.
int RoadLinks::JunctionFor(int64_t id, Vector3 position) {
  const auto [entry, isNew] = indexById_.try_emplace(id, static_cast<int>(junctions_.size()));
  if (isNew) {
    junctions_.push_back({.id = id, .position = position, .offroad = !onStreets_.contains(id)});
    points_.push_back(InThousandths(position));
  }
  return entry->second;
}

void RoadLinks::AddDirection(const OsmRoute& route, bool isReverse, uint32_t cost) {
  NavConnection& road = directions_.emplace_back();
  road.id = route.id;
  road.isReverse = isReverse;
  road.isOneWay = IsOneWay(route);
  road.cost = cost;
  road.roadClass = route.roadClass;
  road.lengthM = route.lengthM > 0 ? route.lengthM : 3;
  road.boundary = route.boundary;
  road.districtId = route.districtId;
  road.name = route.GetNewAddress();
  // 450 m make 3 cells. A length that is missing or not positive became 3 m above, so there is at
  // least one cell.
  road.congestion.resize(static_cast<size_t>(std::min(std::ceil(road.lengthM / CONGESTION_CELL_M), MOST_CELLS)));
  road.roadCapacity = TrafficCongestionUpdater::RoadCapacityLimit(road);
  // IsWrongWay reads isOneWay and isReverse, so these must be set by now.
  road.ignoreForTraffic = road.roadClass < 0 || road.IsWrongWay();
}

}  // namespace corvantis
