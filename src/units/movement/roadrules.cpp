#include "units/movement/roadrules.h"

#include <algorithm>

#include "catalogue/vehicletype.h"
#include "core/geo/metricunits.h"
#include "map/paths/pathrules.h"
#include "map/roads/roadgraph.h"
#include "map/roads/trafficcongestionupdater.h"

namespace corvantis {
namespace {

constexpr int OFFROAD_CLASS = -50;
constexpr float LEAST_OFFROAD_SHARE = 0.05f;  // a vehicle that shuns paths must still get off one

}  // namespace

bool IsOffRoad(const NavConnection* road) { return road && road->roadClass <= OFFROAD_CLASS; }

float TopSpeedOn(const NavConnection* road, const VehicleType& vehicle, float speed, bool isSirenOn) {
  if (IsOffRoad(road)) return speed * std::clamp(vehicle.offroadSpeedModif, LEAST_OFFROAD_SHARE, 1.0f);
  if (!road || road->roadClass < 0) return speed;
  return std::max(TrafficCongestionUpdater::ClampSpeedWithTraffic(*road, speed, isSirenOn),
                  std::min(speed, MetricUnits::KmH(vehicle.maxSpeed * vehicle.trafficSpeedModif)));
}

void SetOffroadPenalty(PathRules& rules, const VehicleType& vehicle) {
  if (vehicle.offroadSpeedModif <= 0)
    rules.traversableTags &= ~(1u << RoadGraph::OFFROAD);
  else
    rules.tagPenalties[RoadGraph::OFFROAD] = static_cast<int>(10 - 10 * std::min(vehicle.offroadSpeedModif, 1.0f));
}

}  // namespace corvantis
