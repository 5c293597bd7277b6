/*
 * Checks which queued events run at the end of duty 5 and what stays in the queue. Test events
 * note their names when run, so the order, the skipped ones and the survivors can be read off
 * afterwards.
 */
#include "calendar/scriptedevent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>

#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

struct TestEvent : ScriptedEvent {
  TestEvent(int duty, std::function<void()> action) : action(std::move(action)) { DutyToHappen = duty; }
  void Run() override { action(); }
  std::function<void()> action;
};

TEST(ScriptedEvents, EndOfADuty) {
  std::vector<std::shared_ptr<ScriptedEvent>> queue;
  std::vector<std::string> runs;
  auto add = [&](
                 int duty, std::string name, std::function<void()> more = [] {}) {
    queue.push_back(std::make_shared<TestEvent>(duty, [&runs, name, more] {
      runs.push_back(name);
      more();
    }));
  };
  add(6, "later");
  // Adds to the queue while it is being worked through. The vector may move its storage then, and
  // the newcomer waits for another call although its duty is 5.
  add(5, "first", [&] { add(5, "put off meanwhile"); });
  add(4, "missed");
  add(5, "broken", [] { throw std::runtime_error("a script's fault"); });
  queue.push_back(nullptr);
  add(5, "last");

  const LogRecord log;
  ExecQueuedEvents(queue, 5);
  EXPECT_THAT(runs, ElementsAre("first", "broken", "last"));
  EXPECT_THAT(log.lines,
              testing::IsSupersetOf({std::string("Skipping event because duty number too low (current:5, event:4)")}));
  // Left are the event for duty 6 and the one added meanwhile; the missed one and the null are
  // gone.
  ASSERT_EQ(queue.size(), 2u);
  EXPECT_EQ(queue[0]->DutyToHappen, 6);
  EXPECT_EQ(queue[1]->DutyToHappen, 5);
}

}  // namespace
}  // namespace corvantis
