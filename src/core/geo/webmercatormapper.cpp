/*
 * Turns Mercator metres into world units and back: a shift by the origin, then a scale of quadSize
 * / res. The Vector2 forms and the box go through the Vector3 ones, so the formula stands in one
 * place for each direction.
 */
#include "core/geo/webmercatormapper.h"

#include "core/geo/mercator.h"
#include "core/math/vectors.h"

namespace corvantis {

WebMercatorMapper::WebMercatorMapper(float zeroY, float zeroX, int zoom, float quadSize)
    : x0(zeroX), y0(zeroY), res(MercatorProjection::resolution(zoom)), quadSize(quadSize) {}

// Northing comes first, then easting. With 10 units and 1000 metres to a tile, 500 metres east of
// x0 gives x = 5.
engine::Vector3 WebMercatorMapper::toWorldSpace(float y, float x, float altMeters) const {
  return {quadSize * (x - x0) / res, quadSize * altMeters / res, quadSize * (y - y0) / res};
}

engine::Vector2 WebMercatorMapper::toWorldSpace(engine::Vector2 p) const {
  return ToVector2WithoutY(toWorldSpace(p.y, p.x, 0));
}

engine::Vector2 WebMercatorMapper::ToWorldSpace(engine::Vector3 position) const {
  return {position.x * res / quadSize + x0, position.z * res / quadSize + y0};
}

engine::Vector2 WebMercatorMapper::ToWorldSpace(engine::Vector2 p) const { return ToWorldSpace(ToVector3WithoutY(p)); }

// Two corners are enough, as the mapping turns nothing. The result's y range is along the world's
// z.
Bbox WebMercatorMapper::WorldBboxToWorldUnitsBbox(const Bbox& worldBbox) const {
  const engine::Vector2 min = toWorldSpace(engine::Vector2{worldBbox.xMin, worldBbox.yMin});
  const engine::Vector2 max = toWorldSpace(engine::Vector2{worldBbox.xMax, worldBbox.yMax});
  return {.xMin = min.x, .xMax = max.x, .yMin = min.y, .yMax = max.y};
}

}  // namespace corvantis
