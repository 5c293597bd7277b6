/*
 * Puts analytics around an achievements platform that needn't know of it. Login and queries pass
 * straight through; the two kinds of report also raise an event, even when the achievement was
 * unlocked before.
 */
#pragma once
#include <memory>

#include "services/achievements/iachievementsplatform.h"

namespace corvantis {

// Another platform, whose reports also become analytics events.
class GaTrackingWrapper final : public IAchievementsPlatform {
 public:
  // Takes ownership; impl must not be null, as the methods use it unchecked.
  explicit GaTrackingWrapper(std::unique_ptr<IAchievementsPlatform> impl) : impl_(std::move(impl)) {}

  void LogInToServices() override { impl_->LogInToServices(); }
  bool WasLogged() const override { return impl_->WasLogged(); }
  void Unlock(const AchievementID& achievement) override;
  void IncrementBy(const AchievementID& achievement, int value) override;
  Achievement GetAchievement(const AchievementID& id) const override { return impl_->GetAchievement(id); }
  std::vector<Achievement> GetAllAchievements() const override { return impl_->GetAllAchievements(); }

 private:
  std::unique_ptr<IAchievementsPlatform> impl_;
};

}  // namespace corvantis
