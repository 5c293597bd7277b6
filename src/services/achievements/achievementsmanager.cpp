/*
 * Builds the achievements platform: an in-memory one that logs, inside a wrapper that also raises
 * an analytics event for each report.
 */
#include "services/achievements/achievementsmanager.h"

#include "engine/scene/world.h"
#include "services/achievements/achievementsdryrun.h"
#include "services/achievements/gatrackingwrapper.h"

namespace corvantis {

void AchievementsManager::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  platform_ = std::make_unique<GaTrackingWrapper>(std::make_unique<AchievementsDryRun>());
}

}  // namespace corvantis
