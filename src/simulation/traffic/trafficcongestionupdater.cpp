/*
 * Works out how many cars a road holds in a jam from its length and the room that one car takes.
 */
#include "simulation/traffic/trafficcongestionupdater.h"

#include "core/geo/metricunits.h"
#include "map/roads/navconnection.h"

namespace corvantis::TrafficCongestionUpdater {
namespace {

constexpr float CAR_SIZE_M = 5, JAM_SPEED_KMH = 15;
// 15 km/h is about 4.17 m/s, so a car takes 8.33 + 5 = 13.33 m, and 400 m hold 30 cars.
constexpr float JAM_CAR_TO_CAR_DIST = 2 * MetricUnits::KmhToMs(JAM_SPEED_KMH) + CAR_SIZE_M;  // two seconds apart

}  // namespace

float RoadCapacityLimit(const NavConnection& road) { return road.lengthM / JAM_CAR_TO_CAR_DIST; }

float SegmentCapacityLimit(const NavConnection& road) {
  return RoadCapacityLimit(road) / static_cast<float>(road.congestion.size());
}

}  // namespace corvantis::TrafficCongestionUpdater
