/*
 * Keeps achievements across runs in an XML file in the user's folder. The constructor loads it
 * over the fresh entries of the base class; each report on a locked achievement then goes through
 * the base class, and the whole state is written again. Entries that the table doesn't know are
 * skipped on loading, and so are missing from the next save.
 */
#include "services/achievements/offlineachievements.h"

#include <algorithm>

#include "core/serialization/serializer.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"

namespace corvantis {
namespace {

struct StoredAchievement {
  static constexpr const char* typeName = "Achievement";
  static void Describe(engine::Members<StoredAchievement>& m) {
    m("id", &StoredAchievement::id)("isUnlocked", &StoredAchievement::isUnlocked);
    m("currentValue", &StoredAchievement::currentValue);
  }

  std::string id;
  bool isUnlocked = false;
  int currentValue = 0;
};

struct AchivData {
  static constexpr const char* typeName = "AchivData";
  static void Describe(engine::Members<AchivData>& m) { m("achievements", &AchivData::achievements); }

  std::vector<StoredAchievement> achievements;
};

}  // namespace

OfflineAchievements::OfflineAchievements() : file_(engine::GameFolders().user / "AchivData.xml") { Load(); }

void OfflineAchievements::Unlock(const AchievementID& achievement) {
  // Returning early spares the log entry and the write, and keeps the sum from growing further.
  if (GetAchievement(achievement).isUnlocked) return;
  AchievementsDryRun::Unlock(achievement);
  Save();
}

void OfflineAchievements::IncrementBy(const AchievementID& achievement, int value) {
  if (GetAchievement(achievement).isUnlocked) return;
  AchievementsDryRun::IncrementBy(achievement, value);
  Save();
}

void OfflineAchievements::Load() try {
  if (!std::filesystem::exists(file_)) return;
  const auto data = Serializer::LoadXml<AchivData>(file_);
  // Sums are clamped to the table's range: a stored 70 of 50 becomes 50, and one whose maxValue is
  // 0 starts again at 0.
  for (const StoredAchievement& stored : data->achievements)
    if (const AchievementID* known = AchievementsConfig::GetById(stored.id))
      achievements_[PlaceOf(*known)] = {*known, stored.isUnlocked, std::clamp(stored.currentValue, 0, known->maxValue)};
} catch (const std::exception& failure) {
  // The exception ends here, so the game starts with fresh entries. The file is set aside because
  // the next Save writes to the same path.
  engine::LogError(std::string("The achievements can't be read: ") + failure.what());
  engine::Guarded([&] { engine::SetAside(file_); });
}

void OfflineAchievements::Save() {
  AchivData data;
  for (const Achievement& one : achievements_)
    data.achievements.push_back({std::string(one.achievementID.id), one.isUnlocked, one.currentValue});
  writer_.Write(file_, engine::WriteXml(data));
}

}  // namespace corvantis
