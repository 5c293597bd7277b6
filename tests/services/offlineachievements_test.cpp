/*
 * Unlocks achievements and counts towards them through short-lived objects, so progress must reach
 * the user folder before each one is gone and be read back by the next.
 */
#include "services/achievements/offlineachievements.h"

#include <gmock/gmock.h>

#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "support/headlessgame.h"

namespace corvantis {
namespace {

constexpr AchievementID HEART = AchievementsConfig::Named("achiv_heart"),
                        MEDS = AchievementsConfig::Named("achiv_meds");

TEST(OfflineAchievements, CountsGoOnInTheNextRunAndStopOnceUnlocked) {
  HeadlessGame game;
  OfflineAchievements().Unlock(HEART);
  // Three times 25 would be 75, but the goal is reached at 50 and the third call no longer counts.
  for (int run = 0; run < 3; ++run) OfflineAchievements().IncrementBy(MEDS, 25);

  const OfflineAchievements later;
  EXPECT_TRUE(later.GetAchievement(HEART).isUnlocked);
  EXPECT_TRUE(later.GetAchievement(MEDS).isUnlocked);
  EXPECT_EQ(later.GetAchievement(MEDS).currentValue, 50);
  EXPECT_FALSE(later.GetAchievement(AchievementsConfig::Named("achiv_fires")).isUnlocked);
}

TEST(OfflineAchievements, ADamagedFileIsKeptAside) {
  HeadlessGame game;
  const auto folder = engine::GameFolders().user;
  engine::WriteFile(folder / "AchivData.xml", "<AchivData><ach");
  OfflineAchievements().Unlock(HEART);

  EXPECT_TRUE(OfflineAchievements().GetAchievement(HEART).isUnlocked);
  const auto read = [](const auto& file) { return engine::ReadFile(file); };
  // The file names are left open; the damaged text only has to survive in some file of the folder.
  EXPECT_THAT(engine::ListFiles(folder), testing::Contains(testing::ResultOf(read, "<AchivData><ach")));
}

}  // namespace
}  // namespace corvantis
