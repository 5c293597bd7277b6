/*
 * Checks the conversion between metres and world units, which serves speeds too, and the cost in
 * career points. The scale depends on a quad size shared by the whole program, so the test that
 * changes it must set it back to 4.
 */
#include "core/geo/metricunits.h"

#include <gtest/gtest.h>

#include "core/geo/careerpoints.h"

namespace corvantis {
namespace {

TEST(MetricUnits, OneScaleForLengthsAndSpeeds) {
  EXPECT_NEAR(MetricUnits::METERS_PER_UNIT, 611.4962f, 1e-4);
  EXPECT_NEAR(MetricUnits::M(611.4962f), 1, 1e-6);
  // 36 km/h is 10 m/s, divided by the metres per unit.
  EXPECT_NEAR(MetricUnits::KmH(36), 10 / 611.4962, 1e-7);
  EXPECT_NEAR(MetricUnits::ToNormalKmH(MetricUnits::KmH(87)), 87, 1e-4);
  EXPECT_NEAR(MetricUnits::SqMetersTileSize(0, 14), 5982842, 1);
  EXPECT_NEAR(MetricUnits::SqMetersTileSize(-60, 14), 5982842 / 2.0, 2);

  MetricUnits::SetQuadSize(2);
  // With a quad size of 2 a unit is 2445.9849 / 2 metres, so this length is 2 units.
  EXPECT_NEAR(MetricUnits::M(2445.9849f), 2, 1e-6);
  MetricUnits::SetQuadSize(4);
}

TEST(CareerPoints, GrowWithAreaAndRoads) {
  // A single cost stays between 2 and 25 even for zero, negative or huge input. The sum over a
  // list has no such floor: no districts cost 0.
  EXPECT_EQ(CareerPoints::CalculateCost(0, 1e9f), 2);
  EXPECT_EQ(CareerPoints::CalculateCost(4, 6000), 4);
  EXPECT_EQ(CareerPoints::CalculateCost(100, 4000), 11);
  EXPECT_EQ(CareerPoints::CalculateCost(1e30f, 1e30f), 25);
  EXPECT_EQ(CareerPoints::CalculateCost(-1, 4000), 2);

  struct District {
    int points;
    int CareerPoints() const { return points; }
  };
  const District small{3}, large{20};
  EXPECT_EQ(CareerPoints::CalculateCost(std::vector{&small, &large}), 23);
  EXPECT_EQ(CareerPoints::CalculateCost(std::vector<const District*>()), 0);
}

}  // namespace
}  // namespace corvantis
