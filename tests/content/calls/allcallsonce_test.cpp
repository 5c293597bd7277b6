/*
 * Checks which call id comes next, from a queue that goes through all its ids before it repeats
 * one, and from two strategies that answer with an empty id when nothing is left.
 */
#include "content/calls/allcallsonce.h"

#include <gmock/gmock.h>

#include "config/playerconfig.h"
#include "core/serialization/serializer.h"
#include "support/keepsettings.h"

namespace corvantis {
namespace {

using testing::UnorderedElementsAre;

TEST(AllCallsOnceTest, CallsThatWereNeverHeardComeFirstAndTheOrderOutlastsASave) {
  const KeepSettings settings;
  Config::instance().playerConfig.invokedCallsCount = {{"a", 2}};
  AllCallsOnce calls({"a", "b", "c"});
  const std::string first = *calls.GetNextCallId();
  AllCallsOnce loaded = *Serializer::ParseObjectGraph<AllCallsOnce>(Serializer::SaveObjectGraphToString(calls));
  // Both b and c are unheard, so either may lead; a has a count of 2 and waits until third.
  EXPECT_THAT((std::array{first, *loaded.GetNextCallId()}), UnorderedElementsAre("b", "c"));
  EXPECT_EQ(loaded.GetNextCallId(), "a");
  // The fourth request starts a new round in the old order.
  EXPECT_EQ(loaded.GetNextCallId(), first);
}

TEST(AllCallsOnceTest, OnlyCallsThatNeverRangComeBack) {
  AllCallsOnce calls({"rang", "waited"});
  calls.TryToInitializeCallQueue();
  calls.RemoveCallId("rang");
  calls.RemoveCallId("waited");
  calls.tempRemovedIds = {"waited"};
  EXPECT_EQ(calls.GetNextCallId(), std::nullopt);
  calls.AddNotUsedCallsFromLastDuty();
  // This id was known from the start and then removed, so it stays out, while the new one below
  // joins.
  calls.AddCall("rang");
  calls.AddCall("of a mod");
  EXPECT_THAT(calls.queue, UnorderedElementsAre("waited", "of a mod"));
  EXPECT_TRUE(calls.tempRemovedIds.empty());
}

TEST(CallStrategies, AListIsPlayedOnceAndNoneGivesNothing) {
  ScenarioConversationsGenerationStrategy_FromList list;
  list.callsToPlay = {"a", "b"};
  for (const char* id : {"a", "b", "", ""}) EXPECT_EQ(list.GetNextCallId(), id);
  EXPECT_EQ(ScenarioConversationsGenerationStrategy_None().GetNextCallId(), "");
}

}  // namespace
}  // namespace corvantis
