/*
 * Checks great-circle distances in three units, and that a place lies exactly 0 from itself.
 */
#include "core/geo/coordinates.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

TEST(Coordinates, DistancesFollowTheGreatCircle) {
  EXPECT_NEAR(DistanceTo({50, 10}, {51, 10}, UnitOfLength::Miles), 69.09, 0.01);
  EXPECT_NEAR(DistanceTo({50, 10}, {51, 10}), 111.19, 0.02);
  // The way across the date line is 2 degrees, not 358, and a degree of the equator is about 60
  // nautical miles.
  EXPECT_NEAR(DistanceTo({0, 179}, {0, -179}, UnitOfLength::NauticalMiles), 120, 0.01);
  EXPECT_NEAR(DistanceTo({53.55f, 13.26f}, {53.559f, 13.26f}), 1, 0.01);
}

TEST(Coordinates, EqualPlacesLieNoWayApart) {
  for (float angle = -85; angle < 85; angle += 0.37f) EXPECT_EQ(DistanceTo({angle, angle}, {angle, angle}), 0) << angle;
}

}  // namespace
}  // namespace corvantis
