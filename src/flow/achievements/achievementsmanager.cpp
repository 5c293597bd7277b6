#include "flow/achievements/achievementsmanager.h"

#include "engine/scene/world.h"
#include "flow/achievements/achievementsdryrun.h"
#include "flow/achievements/gatrackingwrapper.h"

namespace corvantis {

void AchievementsManager::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  platform_ = std::make_unique<GaTrackingWrapper>(std::make_unique<AchievementsDryRun>());
}

}  // namespace corvantis
