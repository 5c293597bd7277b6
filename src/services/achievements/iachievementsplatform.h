#pragma once
#include <vector>

#include "services/achievements/achievementsconfig.h"

namespace corvantis {

// How far the player has come with one achievement.
struct Achievement {
  AchievementID achievementID;
  bool isUnlocked = false;
  int currentValue = 0;  // the sum of its increments

  // 0 to 100.
  double Progress() const {
    if (isUnlocked) return 100;
    return achievementID.maxValue ? 100.0 * currentValue / achievementID.maxValue : 0;
  }
};

// Where achievements are reported to. They may be unlocked again and again.
class IAchievementsPlatform {
 public:
  virtual ~IAchievementsPlatform() = default;

  virtual void LogInToServices() = 0;
  virtual bool WasLogged() const = 0;
  virtual void Unlock(const AchievementID& achievement) = 0;
  virtual void IncrementBy(const AchievementID& achievement, int value) = 0;
  // Throws std::out_of_range for one that the table lacks.
  virtual Achievement GetAchievement(const AchievementID& achievement) const = 0;
  virtual std::vector<Achievement> GetAllAchievements() const = 0;
};

}  // namespace corvantis
