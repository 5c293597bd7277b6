/*
 * Checks the index against a plain scan over random points, then against a handful of points
 * placed by hand. Both must agree on the position in the list, not just on the distance, so the
 * rule for ties is part of what is tested.
 */
#include "core/math/pointindex.h"

#include <gtest/gtest.h>

#include "engine/base/chance.h"

namespace corvantis {
namespace {

using engine::Vector3;

// The strict comparison keeps the lowest number among equally near points. -1 means that none was
// accepted.
int Scan(const std::vector<Vector3>& points, Vector3 place, const PointIndex::Accept& accept) {
  int best = -1;
  for (int i = 0; i < static_cast<int>(points.size()); ++i)
    if (accept(i) && (best < 0 || (points[i] - place).SquaredLength() < (points[best] - place).SquaredLength()))
      best = i;
  return best;
}

TEST(PointIndex, AnswersAsAScanDoes) {
  engine::SeededRandom random(3);
  // On a coarse lattice many points lie equally near or in the same place.
  for (float step : {1.0f, 0.37f, 0.0001f}) {
    auto place = [&] {
      const auto on = [&](int count) { return static_cast<float>(random.Below(count)) * step; };
      return Vector3{on(30), on(3), -on(30)};
    };
    std::vector<Vector3> points(800);
    std::ranges::generate(points, place);
    const PointIndex index(points);
    for (int i = 0; i < 2000; ++i) {
      // Every other query is shifted by half a step, into the middle between lattice places, where
      // ties are most likely.
      const Vector3 from = i % 2 ? place() : place() + Vector3{step / 2, 0, step / 2};
      // The filter lets through anything from all points to one in 40. Number 0 always passes, so
      // there is always an answer.
      const int divisor = 1 + i % 40;
      const auto accept = [&](int n) { return n % divisor == 0; };
      ASSERT_EQ(index.Nearest(from, accept), Scan(points, from, accept)) << step << " " << i;
    }
  }
}

TEST(PointIndex, FindsWhatStandsInARectangle) {
  const PointIndex index(std::vector<Vector3>{{5, 9, 5}, {0, 0, 0}, {1, -9, 2}, {1, 0, 2.1f}, {-1, 0, 0}});
  // Borders belong to the rectangle and heights don't matter: point 2 lies on its corner, 9 below
  // the ground.
  EXPECT_EQ(index.Within({0, 0, 1, 2}), (std::vector<int>{1, 2}));
  // Here height does count. Point 0 is nearest on the ground, but its height of 9 makes the
  // squared distance 83 against 12.61 for point 3.
  EXPECT_EQ(index.Nearest({4, 0, 4}), 3);
  EXPECT_EQ(index.Nearest({4, 0, 4}, [](int) { return false; }), -1);
  EXPECT_EQ(PointIndex().Nearest({1, 2, 3}), -1);
  EXPECT_TRUE(PointIndex().Within({0, 0, 9, 9}).empty());
}

}  // namespace
}  // namespace corvantis
