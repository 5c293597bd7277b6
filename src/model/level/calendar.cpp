#include "model/level/calendar.h"

#include "flow/dutydateutil.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"

namespace corvantis::LevelDataHelper {

engine::DateTime DutyStartTime() {
  const LevelData& level = Level();
  return DutyDateUtil::GetDutyStartTime(level.dutyNumber, level);
}

int DutyMonth() {
  const std::chrono::year_month_day date(std::chrono::floor<std::chrono::days>(DutyStartTime()));
  return static_cast<int>(static_cast<unsigned>(date.month()));
}

}  // namespace corvantis::LevelDataHelper
