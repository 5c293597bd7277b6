#pragma once
#include "services/achievements/iachievementsplatform.h"

namespace corvantis {

// The platform without a games service: it logs each report, and remembers it until the program ends.
class AchievementsDryRun : public IAchievementsPlatform {
 public:
  AchievementsDryRun();

  void LogInToServices() override {}  // it always is
  bool WasLogged() const override { return true; }
  void Unlock(const AchievementID& achievement) override;
  void IncrementBy(const AchievementID& achievement, int value) override;
  Achievement GetAchievement(const AchievementID& achievement) const override;
  std::vector<Achievement> GetAllAchievements() const override { return achievements_; }

 protected:
  size_t PlaceOf(const AchievementID& achievement) const;

  std::vector<Achievement> achievements_;
};

}  // namespace corvantis
