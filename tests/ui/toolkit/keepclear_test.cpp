#include "ui/toolkit/map/keepclear.h"

#include <gmock/gmock.h>

namespace corvantis {
namespace {

using engine::Rect;

// A dozen where there is room for a few, beside a panel and at the edge of the screen.
TEST(KeepClear, SpreadLabelsCoverNothingAndKeepTheirOrder) {
  constexpr Rect PANEL{-400, -300, 250, 600}, SCREEN{-400, -300, 800, 600};
  KeepClear room;
  room.AddObstacle(PANEL);
  std::vector<Rect> labels;
  for (int row = 0; row < 4; ++row)
    for (int column = 0; column < 3; ++column)
      labels.push_back(Rect::Around({-130.f + 40 * column, -290.f + 15 * row}, {140, 44}));
  room.Spread(labels, SCREEN);

  for (size_t i = 0; i < labels.size(); ++i) {
    EXPECT_FALSE(labels[i].Overlaps(PANEL.Grown(-1))) << i;
    EXPECT_TRUE(SCREEN.Grown(1).Contains(labels[i].Min()) && SCREEN.Grown(1).Contains(labels[i].Max())) << i;
    for (size_t k = 0; k < i; ++k) EXPECT_FALSE(labels[i].Grown(-1).Overlaps(labels[k])) << i << " and " << k;
  }
  EXPECT_LT(labels.front().Center().x, labels.back().Center().x);
  EXPECT_LT(labels.front().Center().y, labels.back().Center().y);
}

}  // namespace
}  // namespace corvantis
