#include "level/levelevents.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "support/logrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

struct SlowListener : engine::Subscriber {
  int calls = 0;
  void Hear(int) {
    ++calls;
    engine::TheClock().Advance(0.002);
  }
};

TEST(LevelEvents, SpreadOverFrames) {
  RunningLevel game;
  engine::Event<int> event;
  std::array<SlowListener, 7> listeners;
  const auto calls = [&] {
    std::string digits;
    for (const SlowListener& listener : listeners) digits += std::to_string(listener.calls);
    return digits;
  };
  for (int i = 0; i < 6; ++i) event.Add(&listeners[i], &SlowListener::Hear);
  LevelDataHelper::CoroutinedInvoke(event, 1, 0.003f);
  EXPECT_EQ(calls(), "1100000");
  event.Remove(&listeners[2], &SlowListener::Hear);
  event.Add(&listeners[6], &SlowListener::Hear);
  game.Frame();
  EXPECT_EQ(calls(), "1101100");
  game.Frame();
  game.Frame();
  EXPECT_EQ(calls(), "1101110");
}

TEST(LevelEvents, WhoStaysHookedIsReported) {
  { const RunningLevel game; }
  SlowListener listener;
  LevelDataHelper::MoneyUpdated.Add(&listener, &SlowListener::Hear);
  const LogRecord log;
  VerifyEventHandlers::VerifyGameEvents();
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::EndsWith("SlowListener is hooked into MoneyUpdated event")));
}

}  // namespace
}  // namespace corvantis
