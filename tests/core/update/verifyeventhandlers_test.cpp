/*
 * Hooks three listeners into one event and checks which of them are reported as still being there.
 */
#include "core/update/verifyeventhandlers.h"

#include <gmock/gmock.h>

#include "support/logrecord.h"

namespace corvantis {
namespace {

struct Listener : engine::Subscriber {};
struct Heir : Listener {};

TEST(VerifyEventHandlers, NamesThoseWhoMayNotStay) {
  engine::Event<> event;
  Listener one, other;
  Heir heir;
  for (Listener* listener : {&one, &other, static_cast<Listener*>(&heir)}) event.Add(listener, [] {});
  const LogRecord log;
  // Here "other" is the only one not on the list.
  VerifyEventHandlers::VerifyUnhookedWithExpectedObjects(event, "first", {&one, &heir});
  // The exact type counts: Heir derives from Listener and is reported all the same.
  VerifyEventHandlers::VerifyUnhookedWithExcpectedTypes(event, "second", {typeid(Listener)});
  ASSERT_EQ(log.lines.size(), 2u);
  EXPECT_THAT(log.lines[0], testing::ContainsRegex("type .*Listener is hooked into first event"));
  EXPECT_THAT(log.lines[1], testing::ContainsRegex("type .*Heir is hooked into second event"));
  VerifyEventHandlers::VerifyUnhooked(event, "third");
  // With nobody expected all three are named, 2 + 3 = 5 lines.
  EXPECT_EQ(log.lines.size(), 5u);
}

}  // namespace
}  // namespace corvantis
