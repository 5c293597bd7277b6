#include "ui/ingame/map/heldside.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace corvantis {
namespace {

TEST(HeldSide, IsGivenUpOnlyForWhatStaysInTheWay) {
  const engine::Vector2 up{0, 40}, left{-40, 0}, nearLeft{-40, 36}, sides[] = {up, left};
  HeldSide side(sides, 55);
  const auto after = [&](double seconds, std::vector<engine::Vector2> others, double patience = 2) {
    engine::TheClock().Advance(seconds);
    return side.Choose({}, others, patience);
  };
  EXPECT_EQ(after(0, {up}), left) << "the first choice needs no patience";
  EXPECT_EQ(after(5, {}), left) << "though the best side is free again";
  EXPECT_EQ(after(1, {nearLeft}), left);
  EXPECT_EQ(after(1.5, {}), left) << "it only passed";
  EXPECT_EQ(after(1.5, {nearLeft}), left);
  EXPECT_EQ(after(1, {nearLeft}), up);
  EXPECT_EQ(after(100, {up}, std::numeric_limits<double>::infinity()), up);
  EXPECT_EQ(after(0.1, {up}, 0), left);
  EXPECT_EQ(after(0.1, {}, 0), up) << "while the map changes its scale, marks may as well stand upright again";
  EXPECT_EQ(after(0.3, {up}), left) << "nobody can aim at one that lies right under another";
}

}  // namespace
}  // namespace corvantis
