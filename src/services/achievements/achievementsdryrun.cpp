/*
 * Holds the state of each achievement in memory and logs the reports. The constructor makes one
 * entry per row of the table, and the other methods find theirs by id through PlaceOf. An unknown
 * id throws there, before anything is changed or logged.
 */
#include "services/achievements/achievementsdryrun.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/text/format.h"

namespace corvantis {

AchievementsDryRun::AchievementsDryRun() {
  for (const AchievementID& achievement : AchievementsConfig::allAchievements) achievements_.push_back({achievement});
}

void AchievementsDryRun::Unlock(const AchievementID& achievement) {
  achievements_[PlaceOf(achievement)].isUnlocked = true;
  engine::Log(engine::Format("-- Achivemement {0} unlocked", achievement.id));
}

void AchievementsDryRun::IncrementBy(const AchievementID& achievement, int value) {
  Achievement& state = achievements_[PlaceOf(achievement)];
  state.currentValue += value;
  // With a maxValue of 50, the increment that brings the sum to 50 unlocks; with 0, increments
  // alone never do.
  if (achievement.maxValue > 0 && state.currentValue >= achievement.maxValue) state.isUnlocked = true;
  engine::Log(engine::Format("-- Achivemement {0} increased by {1}", achievement.id, value));
}

Achievement AchievementsDryRun::GetAchievement(const AchievementID& achievement) const {
  return achievements_[PlaceOf(achievement)];
}

size_t AchievementsDryRun::PlaceOf(const AchievementID& achievement) const {
  for (size_t place = 0; place < achievements_.size(); ++place)
    if (achievements_[place].achievementID.id == achievement.id) return place;
  throw std::out_of_range("no achievement " + std::string(achievement.id));
}

}  // namespace corvantis
