/*
 * Derives the game's scale from the width of a map tile at one fixed zoom.
 */
#include "core/geo/metricunits.h"

#include <cmath>

#include "core/geo/mercator.h"

namespace corvantis {
namespace {

constexpr int CITY_ZOOM = 14;
constexpr int DEFAULT_QUAD_SIZE = 4;

}  // namespace

// constinit sets the scale before any dynamic initialisation, so other globals may use it:
// 40075016 / 16384 / 4 is about 611.5 metres.
constinit float MetricUnits::METERS_PER_UNIT = MercatorProjection::resolution(CITY_ZOOM) / DEFAULT_QUAD_SIZE;

void MetricUnits::SetQuadSize(int quadSize) {
  METERS_PER_UNIT = MercatorProjection::resolution(CITY_ZOOM) / static_cast<float>(quadSize);
}

float MetricUnits::SqMetersTileSize(float lat, int zoom) {
  const float width = MercatorProjection::resolution(zoom);
  return width * width * std::cos(MercatorProjection::degToRad(std::abs(lat)));
}

}  // namespace corvantis
