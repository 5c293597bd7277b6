/*
 * Fills a queue of radio reports at different times and checks the order in which they are taken
 * out.
 */
#include "calls/audio/radioqueue.h"

#include <gtest/gtest.h>

#include "engine/audio/clip.h"
#include "support/sounds.h"

namespace corvantis {
namespace {

TEST(RadioQueue, UrgentReportsComeFirstAndOldOnesAreDropped) {
  const auto MakeClip = [](const char* name) { return engine::Clip::FromBytes(name, MakeWav(0.1f)); };
  RadioQueue reports;
  reports.Add(MakeClip("old"), true, 0);
  reports.Add(MakeClip("first"), false, 2);
  reports.Add(MakeClip("second"), false, 2);
  reports.Add(MakeClip("urgent"), true, 2.5);
  reports.Add(nullptr, true, 2.5);
  // At 3.5 the report from 0 is dropped despite its urgency, those from 2 are still fresh, and the
  // null clip never turns up.
  for (const char* name : {"urgent", "first", "second"}) {
    const auto said = reports.Take(3.5);
    ASSERT_TRUE(said) << name;
    EXPECT_EQ(said->name, name);
  }
  EXPECT_FALSE(reports.Take(3.5));
}

}  // namespace
}  // namespace corvantis
