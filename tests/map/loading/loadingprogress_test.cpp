/*
 * Checks that a reported stage is taken over only when its progress is above the current value,
 * that progress stops at 100, and that a reset clears both.
 */
#include "map/loading/loadingprogress.h"

#include <gtest/gtest.h>

using corvantis::LoadingProgress;

TEST(LoadingProgress, OnlyRises) {
  LoadingProgress::Reset();
  LoadingProgress::SetProgress("tiles", 40);
  LoadingProgress::SetProgress("late", 30);
  LoadingProgress::SetProgress("again", 40);
  EXPECT_EQ(LoadingProgress::Stage(), "tiles");
  LoadingProgress::SetProgress("done", 150);
  EXPECT_EQ(LoadingProgress::Percent(), 100);
  LoadingProgress::Reset();
  LoadingProgress::SetProgress("negative", -1);
  EXPECT_EQ(LoadingProgress::Stage(), "");
  EXPECT_EQ(LoadingProgress::Percent(), 0);
}
