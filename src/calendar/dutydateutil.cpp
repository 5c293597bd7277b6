/*
 * Finds the date and hour at which a duty starts and puts dates into words. A campaign looks its
 * duty up in the configured calendar, while a free game counts weeks from its first day; both then
 * pass through the overload that sets the hour of the shift. The month names come from the text
 * tables, by keys built here. The half of the day is remembered for each language between calls.
 */
#include "calendar/dutydateutil.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <map>

#include "calendar/ticks.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/text/culture.h"
#include "engine/text/format.h"
#include "level/leveldata.h"

namespace corvantis {
namespace {

using std::chrono::floor;
using std::chrono::local_days;
using std::chrono::year_month_day;
using namespace std::chrono_literals;

// Parts of text keys, not words for the player: a change of spelling here changes which text is
// looked up.
constexpr const char* MONTHS[] = {"January", "Febuary", "March",     "April",   "May",      "June",
                                  "July",    "August",  "September", "October", "November", "December"};

// Takes the numbers unchecked, so callers must ask ok() before they turn the result into a day.
year_month_day Date(int year, int month, int day) {
  return {std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
}

// Needs a month from 1 to 12, as it indexes MONTHS without a check; MonthText tests that first.
// Month 3 with "Short" gives "text.descriptions.MarchShort".
std::string MonthKey(int month, const std::string& form) {
  return std::string("text.descriptions.") + MONTHS[month - 1] + form;
}

std::string MonthText(int month, const std::string& form) {
  return month < 1 || month > 12 ? "--" : LXManager::Get(MonthKey(month, form));
}

// Tries the form that stands beside a day first, such as "MayShortInDate", and falls back on the
// plain name if that text comes out empty.
std::string MonthInDate(engine::DateTime date, const std::string& form) {
  const int month = static_cast<int>(static_cast<unsigned>(engine::DateOf(date).month()));
  std::string own;
  LXManager::TryGet(MonthKey(month, form + "InDate"), own);
  return own.empty() ? MonthText(month, form) : own;
}

// The day on which a free game began.
engine::DateTime FirstDay(const LevelData& level) {
  const engine::DateTime begun = FromTicks(level.startDateTs);
  // One -1 is enough to drop the choice: a month without a day, or a day without a month, counts
  // as none.
  if (level.monthFreeGameCustomize == -1 || level.dayFreeGameCustomize == -1) return begun;
  // The player chooses no year, so it is taken from the day the game began. 29 February is
  // therefore no valid date in a year of 365 days, and the game then keeps its own first day.
  const year_month_day chosen =
      Date(static_cast<int>(engine::DateOf(begun).year()), level.monthFreeGameCustomize, level.dayFreeGameCustomize);
  if (chosen.ok()) return local_days(chosen);
  engine::LogError("custom dayt is wrong");
  return begun;
}

// After the last duty the date stands.
int DutyOfCampaign(const LevelData& level) {
  const auto& seasons = Config::instance().devConfig.timeCampaneConfig->listTimeToDuty;
  // Reads the end of the last entry only, so the list has to be in the order of its duties. If
  // that entry ends at 50, duty 53 is dated as duty 50.
  return seasons.empty() ? level.dutyNumber : std::min(level.dutyNumber, seasons.back().dutyEnd);
}

}  // namespace

engine::DateTime DutyDateUtil::GetDutyStartTime(int dutyCount, const LevelData& level) {
  const bool isNight = IsNightShift(level);
  // The level's own duty number decides here, and dutyCount has no effect.
  if (level.campaignData.isCampaignPlay) return GetDutyStartTime(GetDayFromDuty(DutyOfCampaign(level)), isNight);
  return GetDutyStartTime(FirstDay(level), dutyCount, isNight);
}

// Duty 0 falls on the day itself and duty 2 fourteen days later, at the same hour.
engine::DateTime DutyDateUtil::GetDutyStartTime(engine::DateTime day, int dutyCount, bool nightShift) {
  return GetDutyStartTime(day, nightShift) + std::chrono::weeks(dutyCount);
}

// Cuts off the time of day first, so any moment of a day leads to the same start. GetDayFromDuty
// relies on this, as its result may lie in the middle of a day.
engine::DateTime DutyDateUtil::GetDutyStartTime(engine::DateTime day, bool nightShift) {
  return floor<std::chrono::days>(day) + (nightShift ? 20h : 8h);
}

bool DutyDateUtil::IsNightShift(const LevelData& level) { return level.isNight; }

engine::DateTime DutyDateUtil::GetDayFromDuty(int dutyNumber) {
  for (const TimeToDuty& range : Config::instance().devConfig.timeCampaneConfig->listTimeToDuty) {
    // Both ends belong to the range. The first range that fits and has valid dates wins; one with
    // an impossible date is passed over as if it weren't there.
    if (dutyNumber < range.dutyStart || dutyNumber > range.dutyEnd) continue;
    const year_month_day start = Date(range.startYear, range.startMonth, range.startDay);
    const year_month_day end = Date(range.endYear, range.endMonth, range.endDay);
    if (!start.ok() || !end.ok()) continue;
    // Spreads the duties evenly between the two dates. For duties 1 to 5 from 1 to 9 January, duty
    // 3 has passed 2 of 4 steps, half of 8 days, and falls on 5 January. A range of a single duty
    // would divide by 0, so its span is raised to 1, and it falls on the first day.
    const engine::DateTime first = local_days(start);
    // In double precision the last duty falls on the last day exactly.
    const double span = std::max(1.0, static_cast<double>(range.dutyEnd) - range.dutyStart);
    const double passed = static_cast<double>(dutyNumber) - range.dutyStart;
    const auto length = std::chrono::milliseconds(local_days(end) - local_days(start));
    return first + std::chrono::milliseconds(static_cast<int64_t>(length.count() * passed / span));
  }
  engine::LogWarning("not fin go time for this duty");
  return engine::TheClock().Now();
}

std::string DutyDateUtil::FormatTime(engine::DateTime time) {
  // Seconds are dropped, not rounded: 20:00:59 still reads "20:00".
  const std::chrono::hh_mm_ss clock(time - floor<std::chrono::days>(time));
  return engine::Format("{0:D2}:{1:D2}", clock.hours().count(), clock.minutes().count());
}

// Asking takes a millisecond or two, and the clocks ask every minute.
std::string DutyDateUtil::FormatAmPm(engine::DateTime time) {
  static std::map<std::string, std::array<std::string, 2>, std::less<>> known;
  // Only a language not met before is looked up. One without a culture keeps two empty texts and
  // isn't asked about again.
  const auto [halves, isNew] = known.try_emplace(LXManager::CurrentLocSet());
  if (const engine::Culture* culture = isNew ? engine::FindCulture(halves->first) : nullptr)
    halves->second = {engine::DayHalf(*culture, false), engine::DayHalf(*culture, true)};
  // The comparison picks the element: 0 before noon, 1 from 12:00 on.
  return halves->second[time - floor<std::chrono::days>(time) >= 12h];
}

std::string DutyDateUtil::FormatDateDay(engine::DateTime date) {
  return engine::Format("{0:D2}", static_cast<unsigned>(engine::DateOf(date).day()));
}

std::string DutyDateUtil::FormatMonth(engine::DateTime date) { return MonthInDate(date, "Short"); }
std::string DutyDateUtil::FormatMonth(int month) { return MonthText(month, "Short"); }
std::string DutyDateUtil::FormatMonthLong(engine::DateTime date) { return MonthInDate(date, ""); }
std::string DutyDateUtil::FormatMonthLong(int month) { return MonthText(month, ""); }

}  // namespace corvantis
