#include "map/imagery/streetlabels.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

using engine::Vector2;

// A world unit is a metre here.
constexpr float WIDTH = 90;

TEST(StreetLabels, AreNeverUpsideDownAndNeverTouch) {
  std::vector<Street> streets;
  for (int degrees = 0; degrees < 360; degrees += 25) {
    const Vector2 way{std::cos(degrees * engine::DEGREES_TO_RADIANS), std::sin(degrees * engine::DEGREES_TO_RADIANS)};
    streets.push_back({std::to_string(degrees), MapFeature::SECONDARY, {way * -600, way * 600}, WIDTH});
  }
  const std::vector<StreetLabel> labels = PlaceStreetLabels(streets, 1);
  EXPECT_GT(labels.size(), 2 * streets.size());
  for (size_t i = 0; i < labels.size(); ++i) {
    const StreetLabel& label = labels[i];
    EXPECT_GE(label.direction.x, 0);
    EXPECT_NEAR(std::abs(Dot(label.direction, streets[label.street].course[0].Normalized())), 1, 1e-4);
    float nearest = INFINITY;  // in pixels, where the later of two appears
    for (size_t before = 0; before < i; ++before)
      for (float a = -WIDTH / 2; a <= WIDTH / 2; a += 9)
        for (float b = -WIDTH / 2; b <= WIDTH / 2; b += 9)
          nearest = std::min(nearest, Distance(label.center * label.fromScale + label.direction * a,
                                               labels[before].center * label.fromScale + labels[before].direction * b));
    EXPECT_GT(nearest, 20);
  }
  EXPECT_TRUE(std::ranges::is_sorted(labels, {}, &StreetLabel::fromScale));
}

TEST(StreetLabels, LargeStreetsComeFirstAndNamesKeepOffCorners) {
  const std::vector<Street> streets = {{"Lane", MapFeature::RESIDENTIAL, {{0, 9000}, {2000, 9000}}, WIDTH},
                                       {"Corner", MapFeature::PRIMARY, {{-1000, 0}, {0, 0}, {0, 1000}}, WIDTH},
                                       {"Short", MapFeature::PRIMARY, {{5000, 0}, {5020, 0}}, WIDTH},
                                       {"Dot", MapFeature::PRIMARY, {{7000, 0}}, WIDTH},
                                       {"Nowhere", MapFeature::PRIMARY, {}, WIDTH}};
  const std::vector<StreetLabel> labels = PlaceStreetLabels(streets, 1);
  ASSERT_FALSE(labels.empty());
  EXPECT_EQ(labels[0].street, 1u);
  EXPECT_GT(std::ranges::count(labels, 0u, &StreetLabel::street), 1);
  for (const StreetLabel& label : labels) {
    EXPECT_LE(label.street, 1u);
    if (label.street == 1) {
      EXPECT_GT(label.center.Length() * label.fromScale, WIDTH / 2 - 4);
    }
  }
}

}  // namespace
}  // namespace corvantis
