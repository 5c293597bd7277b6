#include "ui/common/shifttime.h"

#include <algorithm>

#include "calendar/dutydateutil.h"
#include "calendar/timecontroller.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"

namespace corvantis::ShiftTime {
namespace {

constexpr float LONGEST = 1000;  // shifts of overtime that the clock shows

std::chrono::seconds ShiftSeconds(float part) { return std::chrono::seconds(std::llround(part * HOURS * 3600.0)); }

}  // namespace

float Part() {
  if (!GameManager::instance->IsOnDuty() || !(TimeController::DutyTime() > 0)) return 0;
  return std::clamp(TimeController::TimeSinceDutyStart() / TimeController::DutyTime(), 0.0f, LONGEST);
}

engine::DateTime Start() {
  const LevelData& level = *GameManager::instance->levelData;
  return DutyDateUtil::GetDutyStartTime(level.dutyNumber, level);
}

engine::DateTime Now() { return Start() + ShiftSeconds(Part()); }

std::chrono::minutes Left() {
  return std::chrono::floor<std::chrono::minutes>(ShiftSeconds(std::max(1 - Part(), 0.0f)));
}

}  // namespace corvantis::ShiftTime
