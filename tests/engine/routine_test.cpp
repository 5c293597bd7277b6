/*
 * Checks how routines are stepped, nested, stopped and failed, and how events call their
 * subscribers. The routines are free functions that write numbers into a shared list, which the
 * tests compare with the expected order. Frame moves the clock first and then updates twice, the
 * second time for routines that wait for the end of the frame.
 */
#include "engine/base/routine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/event.h"
#include "engine/base/log.h"

namespace engine {
namespace {

using testing::ElementsAre;
std::vector<int> steps;

class RoutineTest : public testing::Test {
 protected:
  // The list lies outside the fixture and would otherwise keep the numbers of the test before.
  RoutineTest() {
    steps.clear();
    SetClock(nullptr);
  }
  void Frame(double seconds = 0.5) {
    TheClock().Advance(seconds);
    routines.Update();
    routines.Update(true);
  }
  Routines routines;
};

Routine Inner() {
  steps.push_back(2);
  co_await NextFrame();
  steps.push_back(3);
}
Routine Outer() {
  steps.push_back(1);
  co_await Inner();
  steps.push_back(4);
  co_await Seconds(1);
  steps.push_back(5);
  co_await EndOfFrame();
  steps.push_back(6);
}

// Starting runs up to the first wait. The first frame, at 0.5 s, ends Inner, and Outer goes on in
// the same step to wait for one second. That is over at 1.5 s, in the third frame, whose second
// update also brings the 6.
TEST_F(RoutineTest, AwaitedRoutinesRunInsideTheSameStep) {
  const auto id = routines.Start(nullptr, Outer());
  EXPECT_THAT(steps, ElementsAre(1, 2));
  Frame();
  EXPECT_THAT(steps, ElementsAre(1, 2, 3, 4));
  Frame();
  EXPECT_EQ(steps.size(), 4u);
  Frame();
  EXPECT_THAT(steps, ElementsAre(1, 2, 3, 4, 5, 6));
  EXPECT_FALSE(routines.Running(id));
}

// Throws after a wait, so the failure comes up during an update and not while starting.
Routine Failing() {
  co_await NextFrame();
  throw std::runtime_error("inner");
}
Routine Catching() {
  try {
    co_await Failing();
  } catch (const std::runtime_error&) {
    steps.push_back(7);
  }
}

TEST_F(RoutineTest, FailuresReachTheAwaitingRoutineOrTheLog) {
  EXPECT_TRUE(RunToEnd(Catching()));
  EXPECT_THAT(steps, ElementsAre(7));
  int logged = 0;
  const auto listener = ListenToLog([&](const LogMessage& message) { logged += message.text == "inner"; });
  routines.Start(nullptr, Failing());
  Frame();
  EXPECT_EQ(logged, 1);
  EXPECT_EQ(routines.Count(), 0u);
}

// Stops itself along with the rest while it is running: 8 is still written, but the wait after it
// is not resumed, so 9 is not.
Routine StopsAll(Routines& routines) {
  co_await NextFrame();
  routines.StopAll();
  steps.push_back(8);
  co_await NextFrame();
  steps.push_back(9);
}

TEST_F(RoutineTest, StoppingFromInsideEndsAtTheNextWait) {
  routines.Start(nullptr, StopsAll(routines));
  Frame();
  Frame();
  EXPECT_THAT(steps, ElementsAre(8));
}

Routine Endless() {
  for (;;) co_await NextFrame();
}

TEST_F(RoutineTest, RunToEndHasALimit) { EXPECT_FALSE(RunToEnd(Endless(), 100)); }

struct Listener : Subscriber {
  explicit Listener(int id) : id(id) {}
  void Hear(int value) {
    steps.push_back(id * 10 + value);
    // Destroys another subscriber while the event is still calling.
    if (gone) gone.reset();
  }
  int id;
  std::unique_ptr<Listener> gone;
};

// The first listener writes 15 and ends the second, so 25 is missing and 35 follows. After Remove
// a single subscriber is left, which shows that the second dropped out by being destroyed.
TEST_F(RoutineTest, EventsCallInOrderAndNeverTheGone) {
  Event<int> event;
  Listener first(1);
  first.gone = std::make_unique<Listener>(2);
  Listener third(3);
  event.Add(&first, &Listener::Hear);
  event.Add(first.gone.get(), &Listener::Hear);
  event.Add(&third, &Listener::Hear);
  event(5);
  EXPECT_THAT(steps, ElementsAre(15, 35));
  event.Remove(&first, &Listener::Hear);
  EXPECT_THAT(event.Subscribers(), ElementsAre(testing::HasSubstr("Listener")));
}

}  // namespace
}  // namespace engine
