/*
 * Covers the conversions between the map's plane and the ground, where the second coordinate of
 * the map becomes z, and small changes to vectors. The random offset draws from a shared source of
 * chance, which its test replaces and puts back.
 */
#include "core/math/vectors.h"

#include <gtest/gtest.h>

#include "engine/base/chance.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;

TEST(Vectors, TheMapsPlaneIsTheGround) {
  EXPECT_EQ(ToVector3WithoutY(Vector2{1, 2}), (Vector3{1, 0, 2}));
  EXPECT_EQ(ToVector3WithoutY(Vector3{1, 9, 2}), (Vector3{1, 0, 2}));
  EXPECT_EQ(ToVector2ArrayWithoutY(std::vector<Vector3>{{1, 9, 2}, {3, 9, 4}}), (std::vector<Vector2>{{1, 2}, {3, 4}}));
  EXPECT_EQ(ToVector3ArrayXZ(std::vector<Vector2>{{1, 2}, {3, 4}}, 9), (std::vector<Vector3>{{1, 9, 2}, {3, 9, 4}}));
  EXPECT_EQ(ManhattanDistanceTo({1, 2, 3}, {-1, 2, 0}), 5);
  // An empty argument leaves that coordinate as it was.
  EXPECT_EQ(Set({1, 2, 3}, {}, 5), (Vector3{1, 5, 3}));
  EXPECT_EQ(MoveVectorBy({1, 2, 3}, 1, 0, -3), (Vector3{2, 2, 0}));
}

TEST(Vectors, ARandomOffsetKeepsItsDistanceAndTheHeight) {
  const auto before = engine::SetChance(std::make_shared<engine::SeededRandom>(7));
  const Vector3 start{10, 3, -5};
  float east = 0, west = 0;
  for (int i = 0; i < 100; ++i) {
    // Equal bounds leave just the direction to chance, so the length is known.
    const Vector3 way = OffsetInRandomRangeXZ(start, 2, 2) - start;
    EXPECT_NEAR(way.Length(), 2, 1e-5);
    EXPECT_EQ(way.y, 0);
    east = std::max(east, way.x), west = std::min(west, way.x);
  }
  // A hundred draws must reach far to both sides, which a fixed direction or half a circle
  // wouldn't.
  EXPECT_GT(east, 1.5f);
  EXPECT_LT(west, -1.5f);
  engine::SetChance(before);
}

}  // namespace
}  // namespace corvantis
