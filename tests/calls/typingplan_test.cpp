#include "calls/typingplan.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

TEST(TypingPlan, ALineIsTimedByItsLengthItsVoiceOrItsMarks) {
  struct {
    const char* line;
    float voice, at;
    const char* shown;
  } const cases[] = {{"0123456789", 0, 0.16f, "01234"},
                     {"0123456789", 4, 1, "01234"},
                     {"01[[2.5]]2345", 4, 1.3f, "0"},
                     {"01[[2.5]]2345", 4, 3.3f, "0123"},
                     {"01[[2.5]]", 4, 9, "01"},
                     {"äöü", 0, 0.07f, "äö"},
                     {"", 2, 0, ""}};
  for (const auto& [line, voice, at, shown] : cases) {
    const TypingPlan plan(line, voice);
    EXPECT_EQ(plan.Text().substr(0, plan.BytesShownAt(at)), shown) << line << " at " << at;
  }
}

}  // namespace
}  // namespace corvantis
