#include "core/geo/coordinates.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace corvantis {

double DistanceTo(GeoCoordinates base, GeoCoordinates target, UnitOfLength unit) {
  // Haversines in double precision: exact for places in one street, and 0 for equal ones.
  constexpr double RADIANS = std::numbers::pi / 180;
  auto haversine = [](double angle) { return std::pow(std::sin(angle / 2), 2); };
  const double from = base.Latitude * RADIANS, to = target.Latitude * RADIANS;
  const double between = (double{base.Longitude} - target.Longitude) * RADIANS;
  const double way = haversine(to - from) + std::cos(from) * std::cos(to) * haversine(between);
  const double degrees = 2 * std::asin(std::sqrt(std::min(way, 1.0))) / RADIANS;
  return unit.ConvertFromMiles(degrees * 60 * 1.1515);
}

}  // namespace corvantis
