#include "map/roads/roadlinks.h"

#include <algorithm>
#include <cmath>

#include "flow/config/config.h"
#include "map/data/osmroute.h"
#include "simulation/traffic/trafficcongestionupdater.h"

namespace corvantis {
namespace {

using engine::Vector3;

constexpr float CONGESTION_CELL_M = 200;
// The search counts a road as a world unit longer when it is driven the wrong way: else a few metres of that
// would beat a long lawful detour.
constexpr float WRONG_WAY_TOLL = 1000;

bool IsLinked(const OsmRoute& route) {
  return !route.worldCoordinates.empty() && (route.districtId || (route.roadClass != -50 && route.roadClass < 35));
}

Vector3 InThousandths(Vector3 p) {
  return Vector3{std::nearbyint(p.x * 1000), std::nearbyint(p.y * 1000), std::nearbyint(p.z * 1000)} / 1000;
}

float ClassFactor(int roadClass) {
  float value = roadClass >= 0 ? static_cast<float>(roadClass) : 50;
  if (value < 30) value = 10 + 10 * value / 30;
  return std::clamp(value / 10, 0.1f, 3.f);
}

float BaseCost(const OsmRoute& route, const NavNode& from, const NavNode& to) {
  const float span = Distance(from.position, to.position);
  float detour = span > 0 ? 1 + std::clamp(route.lengthM / span / 32000, 0.f, 1.f) : 2;
  if (from.offroad || to.offroad) detour = 4;
  return std::max(span, 0.015f) * 1000 * ClassFactor(route.roadClass) * detour;
}

// Map data from outside may hold any number.
uint32_t Truncated(float cost) { return cost < 4e9f ? static_cast<uint32_t>(std::max(cost, 0.f)) : 4'000'000'000; }

bool IsOneWay(const OsmRoute& route) { return route.isOneWay && route.roadClass >= 0; }

}  // namespace

void RoadLinks::Add(const OsmRoute& route) {
  if (!IsLinked(route)) return;
  const std::vector<Vector3>& line = route.worldCoordinates;
  PathGraph::Road road{.from = JunctionFor(route.source, line.front(), route.roadClass < 0),
                       .to = JunctionFor(route.target, line.back(), route.roadClass < 0)};
  for (size_t i = 1; i + 1 < line.size(); ++i) road.bends.push_back(InThousandths(line[i]));

  const float base = BaseCost(route, junctions_[road.from], junctions_[road.to]);
  const int reverseFactor = IsOneWay(route) ? Config::instance().devConfig.game.units.navConnectionMaxCost : 1;
  const float reverse = static_cast<float>(reverseFactor) * base;
  AddDirection(route, false, Truncated(base));
  AddDirection(route, true, Truncated(reverse));
  road.cost = Truncated(base);
  road.reverseCost = Truncated(reverse + static_cast<float>(reverseFactor - 1) * WRONG_WAY_TOLL);
  roads_.push_back(std::move(road));
}

int RoadLinks::JunctionFor(int64_t id, Vector3 position, bool offroad) {
  const auto [entry, isNew] = indexById_.try_emplace(id, static_cast<int>(junctions_.size()));
  if (isNew) {
    junctions_.push_back({.id = id, .position = position, .offroad = offroad});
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
  road.name = route.GetAddress();
  road.congestion.resize(static_cast<size_t>(std::ceil(road.lengthM / CONGESTION_CELL_M)));
  road.roadCapacity = TrafficCongestionUpdater::RoadCapacityLimit(road);
}

}  // namespace corvantis
