#include "level/calendar.h"

#include "calendar/dutydateutil.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"

namespace corvantis::LevelDataHelper {

engine::DateTime DutyStartTime() {
  const LevelData& level = Level();
  return DutyDateUtil::GetDutyStartTime(level.dutyNumber, level);
}

int DutyMonth() {
  const auto date = engine::DateOf(DutyStartTime());
  return static_cast<int>(static_cast<unsigned>(date.month()));
}

}  // namespace corvantis::LevelDataHelper
