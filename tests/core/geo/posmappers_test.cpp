#include <gtest/gtest.h>

#include "core/geo/webmercatormapper.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;

constexpr float TILE = 2445.98486328125f;

void ExpectNear(Vector3 a, Vector3 b, float tolerance = 1e-3f) {
  EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z;
}

TEST(PosMappers, MercatorMetresLeadIntoTheWorldAndBack) {
  const WebMercatorMapper mapper(1000, 2000, 14, 4);
  ExpectNear(mapper.toWorldSpace(1000, 2000, 0), {0, 0, 0});
  ExpectNear(mapper.toWorldSpace(1000 - TILE, 2000 + TILE, TILE / 2), {4, 2, -4});
  ExpectNear(Vector3(mapper.toWorldSpace(Vector2{2000 + TILE, 1000 - TILE})), {4, -4});
  ExpectNear(Vector3(mapper.ToWorldSpace(Vector3{4, 7, -4})), {2000 + TILE, 1000 - TILE});
  ExpectNear(Vector3(mapper.ToWorldSpace(Vector2{4, -4})), {2000 + TILE, 1000 - TILE});
}

}  // namespace
}  // namespace corvantis
