#pragma once
#include <filesystem>

#include "engine/jobs/latestfile.h"
#include "services/achievements/achievementsdryrun.h"

namespace corvantis {

// The platform for a build that keeps the achievements in the player's folder. An unlocked one changes no more.
class OfflineAchievements final : public AchievementsDryRun {
 public:
  OfflineAchievements();
  ~OfflineAchievements() override { writer_.Finish(); }

  void Unlock(const AchievementID& achievement) override;
  void IncrementBy(const AchievementID& achievement, int value) override;

 private:
  void Load();
  void Save();

  std::filesystem::path file_;
  engine::LatestFile writer_;
};

}  // namespace corvantis
