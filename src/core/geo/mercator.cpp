/*
 * Projects degrees to metres on a sphere and back, each axis on its own, and writes coordinates as
 * text.
 */
#include "core/geo/mercator.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/math.h"

namespace corvantis {
namespace {

constexpr float SM_A = 6378137;         // the sphere's radius
constexpr float LEAST_COSINE = 0.001f;  // keeps the pole finite

// Both casts cut towards zero and each part drops its sign: -52.5 becomes 52°30'. The caller's
// letter tells the hemisphere.
std::string DegreesAndMinutes(double angle) {
  const int degrees = static_cast<int>(angle), minutes = static_cast<int>((angle - degrees) * 60);
  return std::to_string(std::abs(degrees)) + "°" + std::to_string(std::abs(minutes)) + "'";
}

}  // namespace

float MercatorProjection::degToRad(float a) { return a * engine::PI / 180; }

float MercatorProjection::projLatToMeters(float lat) {
  // Towards the poles the logarithm grows without bound, hence the clamp.
  const float angle = degToRad(std::clamp(lat, -MAX_LATITUDE, MAX_LATITUDE));
  return std::log((1 + std::sin(angle)) / std::cos(angle)) * SM_A;
}

float MercatorProjection::projLonToMeters(float lon) { return degToRad(lon) * SM_A; }

float MercatorProjection::metersToLat(float my) {
  // The inner calls turn metres into the northing divided by the radius. For 0, exp gives 1 and
  // atan PI / 4, so the latitude is 0.
  return (2 * std::atan(std::exp(degToRad(metersToLon(my)))) - engine::PI / 2) * engine::RADIANS_TO_DEGREES;
}

float MercatorProjection::metersToLon(float mx) { return mx / ORIGIN_SHIFT * 180; }

// At 60 degrees the factor is 1 / 0.5 = 2; the least cosine caps it at 1000.
float MercatorProjection::MetersScaler(float lat) { return 1 / std::max(std::cos(degToRad(lat)), LEAST_COSINE); }

std::string MercatorProjection::LatLonToString(float lat, float lon) {
  return DegreesAndMinutes(lat) + (lat < 0 ? "S " : "N ") + DegreesAndMinutes(lon) + (lon < 0 ? "W" : "E");
}

}  // namespace corvantis
