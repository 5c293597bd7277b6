/*
 * Estimates how full a road is and slows those who drive on it. The counts in a road's cells add
 * up to its cars, and these are set against its capacity to give a congestion. From a fixed
 * threshold on, the road counts as jammed and its traffic speed caps the speed of a vehicle.
 */
#include "map/roads/trafficcongestionupdater.h"

#include <algorithm>
#include <numeric>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/geo/metricunits.h"
#include "map/roads/navconnection.h"

namespace corvantis::TrafficCongestionUpdater {
namespace {

constexpr float CAR_SIZE_M = 5, JAM_SPEED_KMH = 15;
// 15 km/h are about 4.17 m/s, so the gap is 8.33 m and each car takes 13.33 m: a road of 100 m
// holds 7.5 cars.
constexpr float JAM_CAR_TO_CAR_DIST = 2 * MetricUnits::KmhToMs(JAM_SPEED_KMH) + CAR_SIZE_M;  // two seconds apart
constexpr float JAMMED_FROM = 0.75f;

}  // namespace

float RoadCapacityLimit(const NavConnection& road) { return road.lengthM / JAM_CAR_TO_CAR_DIST; }

// The cells share the capacity equally, so the road needs at least one cell.
float SegmentCapacityLimit(const NavConnection& road) {
  return RoadCapacityLimit(road) / static_cast<float>(road.congestion.size());
}

// The start value 0.0 makes the sum run in doubles; with an integer 0 each step would cut off the
// fraction.
float CarsOn(const NavConnection& road) {
  return static_cast<float>(std::accumulate(road.congestion.begin(), road.congestion.end(), 0.0));
}

// By its cells, whose sum may be rounded to less than its capacity.
bool IsFull(const NavConnection& road) { return std::ranges::min(road.congestion) >= SegmentCapacityLimit(road); }

// With a capacity of 8, 3 cars give 3 / 8 * 2 = 0.75, so a road is jammed well before it is half
// full.
float GetConnectionCongestion(const NavConnection& road) { return CarsOn(road) / road.roadCapacity * 2; }

bool IsJammed(const NavConnection& road) { return GetConnectionCongestion(road) >= JAMMED_FROM; }

float ClampSpeedWithTraffic(const NavConnection& road, float speed, bool isSirenOn) {
  if (!IsJammed(road)) return speed;
  const TrafficConfig& config = *Config::instance().devConfig.trafficConfig;
  // The minimum keeps a jam from speeding up a vehicle that is slower than the traffic.
  return std::min(speed, MetricUnits::KmH(isSirenOn ? config.unitTrafficSpeedWithSiren : config.unitTrafficSpeed));
}

}  // namespace corvantis::TrafficCongestionUpdater
