/*
 * Checks how typed text keeps pace with a voice: a mark such as [[2.5]] ties the text before it to
 * a second of the recording, while a line with a faulty mark stays as written.
 */
#include "calls/typingplan.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

TEST(TypingPlan, MarksTieTheTextToTheVoice) {
  struct {
    const char* line;
    float voice, at;
    const char* shown;
  } const cases[] = {{"01[[2.5]]2345", 4, 1.3f, "0"},
                     {"01[[2.5]]2345", 4, 3.3f, "0123"},
                     {"äö[[2]]345", 0, 1.9f, "ä"},
                     {"äö[[2]]345", 0, 2, "äö345"}};
  // The first two characters share 2.5 seconds, 1.25 each, so one shows at 1.3. The last four
  // share the remaining 1.5, so two more are out at 3.3.
  for (const auto& [line, voice, at, shown] : cases) {
    const TypingPlan plan(line, voice);
    EXPECT_EQ(plan.Text().substr(0, plan.BytesShownAt(at)), shown) << line << " at " << at;
  }
  for (const char* broken : {"01[[2.5]]", "01[[]]2", "01]]2[[3", "01[[soon]]2", "0[[1]]1[[2.5.1]]2"}) {
    const TypingPlan plan(broken, 4);
    EXPECT_EQ(plan.Text(), broken);
    EXPECT_FALSE(plan.HasMarks());
  }
}

}  // namespace
}  // namespace corvantis
