#pragma once
#include <string>

#include "engine/base/clock.h"

namespace corvantis {

class LevelData;

// The date of every duty. A duty is a shift of twelve hours from 8 in the morning or 8 in the evening.
class DutyDateUtil {
 public:
  // Campaigns follow their own calendar and only know the level's current duty; other games have a duty a week, from
  // the chosen day on or from today.
  static engine::DateTime GetDutyStartTime(int dutyCount, const LevelData& level);
  static engine::DateTime GetDutyStartTime(engine::DateTime day, int dutyCount, bool nightShift);
  static engine::DateTime GetDutyStartTime(engine::DateTime day, bool nightShift);
  static bool IsNightShift(const LevelData& level);
  // In the campaign's calendar; now where that has no such duty.
  static engine::DateTime GetDayFromDuty(int dutyNumber);

  static std::string FormatTime(engine::DateTime time);     // "20:00"
  static std::string FormatAmPm(engine::DateTime time);     // empty where the language's clocks count to 24
  static std::string FormatDateDay(engine::DateTime date);  // "09"
  // Names in the player's language; "--" for no month. That of a date stands beside its day, where some languages write
  // it otherwise.
  static std::string FormatMonth(engine::DateTime date);
  static std::string FormatMonth(int month);
  static std::string FormatMonthLong(engine::DateTime date);
  static std::string FormatMonthLong(int month);
};

}  // namespace corvantis
