/*
 * Checks the conventions of the math types: which way rotations turn, how angles are read back,
 * and how rounding treats halves.
 */
#include "engine/base/math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

void ExpectNear(Vector3 actual, Vector3 expected, float tolerance = 1e-4f) {
  EXPECT_NEAR(actual.x, expected.x, tolerance);
  EXPECT_NEAR(actual.y, expected.y, tolerance);
  EXPECT_NEAR(actual.z, expected.z, tolerance);
}

TEST(Math, RotationsTurnTheSameWayInEveryForm) {
  ExpectNear(Quaternion::Euler({0, 90, 0}) * FORWARD, RIGHT);
  ExpectNear(Quaternion::Euler({90, 0, 0}) * FORWARD, -UP);
  // The angles are degrees from 0 to 360 and must come back in that range, not as -60 for 300.
  // Reading them back is less exact, hence the wider tolerance.
  for (const Vector3 angles : {Vector3{10, 20, 30}, {300, 200, 45}, {0, 180, 0}, {85, 271, 12}})
    ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles, 0.02f);
  for (const Vector3 direction : {Vector3{1, 2, 3}, {-1, 0, -1}, {0, 1, 0}, {0, -1, 0}, {0, 0, -1}})
    ExpectNear(Quaternion::LookRotation(direction) * FORWARD, direction.Normalized());
}

TEST(Math, InverseUndoesATransform) {
  // The perspective makes w differ from 1, so TransformPoint has to divide by it in both
  // directions.
  const Matrix4 transform = Matrix4::Transform({3, -2, 8}, Quaternion::Euler({20, 130, 5}), {2, 0.5f, 1}) *
                            Matrix4::Perspective(60, 1.5f, 1, 100);
  ExpectNear(transform.Inverse().TransformPoint(transform.TransformPoint({1, 2, 10})), {1, 2, 10}, 1e-3f);
}

TEST(Math, RoundingTakesHalvesToTheEvenNeighbour) {
  EXPECT_EQ(RoundToInt(2.5f), 2);
  EXPECT_EQ(RoundToInt(3.5f), 4);
  EXPECT_EQ(RoundToInt(-2.5f), -2);
}

}  // namespace
}  // namespace engine
