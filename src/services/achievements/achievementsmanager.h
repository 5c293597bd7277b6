#pragma once
#include <memory>

#include "core/update/scenesingleton.h"
#include "services/achievements/iachievementsplatform.h"

namespace corvantis {

// Holds the platform for the whole run. The rules are AchievementsGranter's.
class AchievementsManager final : public SceneSingleton<AchievementsManager> {
 public:
  IAchievementsPlatform& Platform() const { return *platform_; }

 private:
  void InitializeSingleton() override;

  std::unique_ptr<IAchievementsPlatform> platform_;
};

}  // namespace corvantis
