/*
 * Checks how duties get their dates and how dates become text. The fixture puts its own clock, set
 * to 15:00 on 9 May 2025, in place of the engine's, so whatever falls back on now has a known
 * answer. Campaign duties take their day from the configured calendar, free games count weeks from
 * a first day, and the texts depend on the language in force.
 */
#include "calendar/dutydateutil.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "config/storyconfig.h"
#include "engine/files/file.h"
#include "level/leveldata.h"
#include "support/gametexts.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using namespace std::chrono_literals;
using std::chrono::local_days;
using std::chrono::year;

class DutyDateUtilTest : public testing::Test {
 protected:
  DutyDateUtilTest() {
    engine::SetClock(&clock);
    clock.start = local_days(year(2025) / 5 / 9) + 15h;
  }
  // The engine was given a pointer to a member of this fixture, so it is taken back before the
  // clock goes.
  ~DutyDateUtilTest() override { engine::SetClock(nullptr); }

  engine::Clock clock;
};

TEST_F(DutyDateUtilTest, CampaignDays) {
  const std::pair<int, engine::DateTime> cases[] = {
      {0, local_days(year(2020) / 3 / 20)},  {4, local_days(year(2020) / 5 / 5) + 12h},
      {8, local_days(year(2020) / 6 / 21)},  {9, local_days(year(2020) / 6 / 21)},
      {16, local_days(year(2020) / 9 / 22)}, {24, local_days(year(2020) / 12 / 21)},
      {32, local_days(year(2021) / 3 / 20)}, {33, clock.Now()},
  };
  for (const auto& [duty, day] : cases) EXPECT_EQ(DutyDateUtil::GetDayFromDuty(duty), day) << duty;

  LevelData level;
  level.dutyNumber = 4;
  level.isNight = level.campaignData.isCampaignPlay = true;
  // The duty comes from the level, not from the 0 passed. Its calendar entry says noon, but a
  // night duty begins at 20:00 of that day.
  EXPECT_EQ(DutyDateUtil::GetDutyStartTime(0, level), local_days(year(2020) / 5 / 5) + 20h);
}

TEST_F(DutyDateUtilTest, CalendarWithADayThatIsNone) {
  const KeepSettings settings;
  Config::instance().devConfig.timeCampaneConfig->listTimeToDuty = {{2020, 2, 31, 2020, 13, 1, 0, 8}};
  // Neither 31 February nor a month 13 exists, so the calendar yields no day and the answer is the
  // clock's now.
  EXPECT_EQ(DutyDateUtil::GetDayFromDuty(0), clock.Now());
}

TEST_F(DutyDateUtilTest, FreeGames) {
  const engine::DateTime today = local_days(year(2025) / 5 / 9);
  LevelData level, chosen;
  // Both levels exist before this step, and the starts below still count from 9 May 2025.
  clock.start += 365 * 24h;  // a game is gone on with much later
  EXPECT_EQ(DutyDateUtil::GetDutyStartTime(0, level), today + 8h);
  level.isNight = true;
  EXPECT_EQ(DutyDateUtil::GetDutyStartTime(3, level), today + 21 * 24h + 20h);
  chosen.monthFreeGameCustomize = 12, chosen.dayFreeGameCustomize = 31;
  // One week after 31 December for duty 1 leads into the next year.
  EXPECT_EQ(DutyDateUtil::GetDutyStartTime(1, chosen), local_days(year(2026) / 1 / 7) + 8h);
  chosen.monthFreeGameCustomize = 2, chosen.dayFreeGameCustomize = 29;
  const LogRecord log;
  // 2025 has no 29 February, so the first day falls back to today and the log says so.
  EXPECT_EQ(DutyDateUtil::GetDutyStartTime(0, chosen), today + 8h);
  EXPECT_THAT(log.lines, testing::Contains("custom dayt is wrong"));
}

TEST_F(DutyDateUtilTest, Texts) {
  const GameTexts texts;
  const engine::DateTime evening = local_days(year(2025) / 2 / 9) + 20h + 5min;
  EXPECT_EQ(DutyDateUtil::FormatTime(evening), "20:05");
  EXPECT_EQ(DutyDateUtil::FormatDateDay(evening), "09");
  EXPECT_EQ(DutyDateUtil::FormatMonth(evening), "Feb");
  EXPECT_EQ(DutyDateUtil::FormatMonthLong(12), "December");
  EXPECT_EQ(DutyDateUtil::FormatAmPm(evening), "PM");
  EXPECT_EQ(DutyDateUtil::FormatAmPm(evening - 12h), "AM");
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(DutyDateUtil::FormatAmPm(evening), "");
  for (const int month : {0, 13, -1}) EXPECT_EQ(DutyDateUtil::FormatMonth(month), "--");

  const TemporaryFolder folder;
  engine::WriteFile(folder / "pl-PL.txt",
                    R"({"text.descriptions.Febuary": "luty", "text.descriptions.FebuaryShort": "lut",
                                             "text.descriptions.FebuaryInDate": "lutego"})");
  LXManager::addDictionary(folder / "pl-PL.txt");
  // A bare month number takes the plain name and a date the InDate form, as Polish declines the
  // month after a day.
  EXPECT_EQ(DutyDateUtil::FormatMonthLong(2), "luty");
  EXPECT_EQ(DutyDateUtil::FormatMonthLong(evening), "lutego");
  EXPECT_EQ(DutyDateUtil::FormatMonth(evening), "lut");
}

}  // namespace
}  // namespace corvantis
