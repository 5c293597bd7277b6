/*
 * Hands each report to the wrapped platform before raising the event, so a report that makes the
 * platform throw raises none.
 */
#include "services/achievements/gatrackingwrapper.h"

#include "services/analytics/analytics.h"

namespace corvantis {

void GaTrackingWrapper::Unlock(const AchievementID& achievement) {
  impl_->Unlock(achievement);
  Analytics::LogEvent({"Achievements", "Unlock", std::string(achievement.id), 1});
}

void GaTrackingWrapper::IncrementBy(const AchievementID& achievement, int value) {
  impl_->IncrementBy(achievement, value);
  Analytics::LogEvent({"Achievements", "Increment", std::string(achievement.id), value});
}

}  // namespace corvantis
