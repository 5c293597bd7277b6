/*
 * Steps the waiting routine by hand against a game whose clock and duty state the test controls,
 * and counts the frames.
 */
#include "core/update/waitbygameplaytime.h"

#include <gtest/gtest.h>

#include "core/update/runninggame.h"

namespace corvantis {
namespace {

// Registers itself as the running game for as long as it lives.
struct Duty : RunningGame {
  Duty() { SetGame(this); }
  ~Duty() override { SetGame(nullptr); }
  float GameTimeDelta() const override { return delta; }
  bool IsOnDuty() const override { return onDuty; }
  float delta = 1;
  bool onDuty = true;
};

// Frames until it ended; the first step is taken in the frame that starts it.
int FramesOf(engine::Routine wait, int most = 100) {
  for (int frames = 0; frames < most; ++frames) {
    wait.Step();
    if (wait.Done()) return frames;
  }
  return most;
}

// With 1 per frame a wait of 10 takes 10 frames, with 5 it takes 2. Zero and negative times still
// cost one frame, and a halted clock never ends it, so the cap of 100 is returned.
TEST(WaitByGameplayTimeTest, CountsGameTime) {
  Duty duty;
  EXPECT_EQ(FramesOf(WaitByGameplayTime(10)), 10);
  EXPECT_EQ(FramesOf(WaitByGameplayTime(0)), 1);
  EXPECT_EQ(FramesOf(WaitByGameplayTime(-5)), 1);
  duty.delta = 5;
  EXPECT_EQ(FramesOf(WaitByGameplayTime(10)), 2);
  duty.delta = 0;
  EXPECT_EQ(FramesOf(WaitByGameplayTime(10)), 100);
}

TEST(WaitByGameplayTimeTest, EndsWithTheDuty) {
  Duty duty;
  engine::Routine wait = WaitByGameplayTime(10);
  wait.Step();
  duty.onDuty = false;
  EXPECT_LE(FramesOf(std::move(wait)), 1);
  SetGame(nullptr);
  EXPECT_EQ(FramesOf(WaitByGameplayTime(10)), 1);
}

}  // namespace
}  // namespace corvantis
