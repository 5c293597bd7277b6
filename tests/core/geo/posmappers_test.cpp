/*
 * Checks the mappers that turn positions on the map into world positions. WebMercatorMapper is the
 * base; the scale, shift and elevation mappers wrap it and alter its result, so their expected
 * values follow from the base's. In the three-number form the first number ends up in z, the
 * second in x and the third, the height, in y.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "core/geo/elevationmapper.h"
#include "core/geo/geoposmapper.h"
#include "core/geo/scalemapper.h"
#include "core/geo/shiftmapper.h"
#include "core/geo/webmercatormapper.h"
#include "core/geo/wgs84coordinatemapper.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;

// Width in metres of one tile at zoom 14, which the Mercator mappers here spread over 4 units.
constexpr float TILE = 2445.98486328125f;

void ExpectNear(Vector3 a, Vector3 b, float tolerance = 1e-3f) {
  EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z;
}

TEST(PosMappers, MercatorMetresLeadIntoTheWorldAndBack) {
  const WebMercatorMapper mapper(1000, 2000, 14, 4);
  ExpectNear(mapper.toWorldSpace(1000, 2000, 0), {0, 0, 0});
  // One tile less in the first number gives z = -4, one more in the second gives x = 4, and half a
  // tile of height gives y = 2.
  ExpectNear(mapper.toWorldSpace(1000 - TILE, 2000 + TILE, TILE / 2), {4, 2, -4});
  // The vector form takes x first, so the origin's 1000 and 2000 appear in the opposite order.
  ExpectNear(Vector3(mapper.toWorldSpace(Vector2{2000 + TILE, 1000 - TILE})), {4, -4});
  // With a capital T the mapping runs back from units to metres, and the height 7 has no effect.
  ExpectNear(Vector3(mapper.ToWorldSpace(Vector3{4, 7, -4})), {2000 + TILE, 1000 - TILE});
  ExpectNear(Vector3(mapper.ToWorldSpace(Vector2{4, -4})), {2000 + TILE, 1000 - TILE});

  const Bbox box = mapper.WorldBboxToWorldUnitsBbox(
      {.xMin = 2000, .xMax = 2000 + TILE, .yMin = 1000 - 2 * TILE, .yMax = 1000 - TILE});
  ExpectNear({box.xMin, box.xMax, 0}, {0, 4, 0});
  ExpectNear({box.yMin, box.yMax, 0}, {-8, -4, 0});
}

TEST(PosMappers, ScaledAndShifted) {
  const WebMercatorMapper base(0, 0, 14, 4);
  const ScaleMapper scaled({2, 3, 2}, base);
  // The base gives {4, 4, 4}, which is multiplied by {2, 3, 2} here and moved by {1, 2, 3} below.
  ExpectNear(scaled.toWorldSpace(TILE, TILE, TILE), {8, 12, 8});
  ExpectNear(Vector3(scaled.ToWorldSpace({8, 12, 8})), {TILE, TILE});
  const ShiftMapper shifted(base, {1, 2, 3});
  ExpectNear(shifted.toWorldSpace(TILE, TILE, TILE), {5, 6, 7});
  // The shift has no way back to metres and says so by throwing.
  EXPECT_THROW(shifted.ToWorldSpace({}), std::logic_error);
}

TEST(PosMappers, FromDegrees) {
  ExpectNear(GeoPosMapper(10, 12, 20, 21).toWorldSpace(11, 20, 5), {5, 5, 5});
  // One tile of zoom 14 is 360 / 2^14 degrees wide.
  const Wgs84CoordinateMapper mapper(0, 10, 14);
  ExpectNear(mapper.toWorldSpace(0.02197266f, 10.02197266f, TILE), {1, 1, 1}, 2e-3f);
}

TEST(PosMappers, TerrainIsReadBetweenItsSamples) {
  // The first fraction runs along a row and the second across the rows, so the middle is the mean
  // of all four samples, 15. The last argument multiplies the heights.
  const Elevation terrain({{0, 10}, {20, 30}}, 1);
  EXPECT_DOUBLE_EQ(terrain.GetElevationByFraction(0, 0), 0);
  EXPECT_DOUBLE_EQ(terrain.GetElevationByFraction(1, 0), 10);
  EXPECT_DOUBLE_EQ(terrain.GetElevationByFraction(0, 1), 20);
  EXPECT_DOUBLE_EQ(terrain.GetElevationByFraction(0.5f, 0.5f), 15);
  EXPECT_DOUBLE_EQ(terrain.GetElevationByFraction(1, 1), 30);
  // Rows may differ in length; heights count from the lowest sample.
  EXPECT_DOUBLE_EQ(Elevation({{5, 6, 7}, {5, 9}}, 2).GetElevationByFraction(1, 1), 8);
  EXPECT_THROW(Elevation({}, 1), std::invalid_argument);

  // 4 by 4 units of terrain; what lies outside takes the height of its edge.
  const WebMercatorMapper flat(0, 0, 14, 4);
  const ElevationMapper mapper(4, 4, flat, terrain);
  // The flat mapper puts this at x = 2 and z = -2, the middle of the terrain, where the height is
  // 15.
  ExpectNear(mapper.toWorldSpace(-TILE / 2, TILE / 2, 0), {2, 15, -2});
  ExpectNear(mapper.toWorldSpace(-3 * TILE, TILE * 3, 0), {12, 30, -12});
  ExpectNear(mapper.toWorldSpace(TILE, -TILE, 0), {-4, 0, 4});
}

}  // namespace
}  // namespace corvantis
