#include "ui/management/featurelock.h"

#include "engine/scene/sceneobject.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/controls/blockingforreason.h"

namespace corvantis {

void LockByProgress(engine::Component& control, SquadFeature feature, const Squad* squad) {
  auto& lock = *control.Object().Get<BlockingForReason>();
  lock.SetBlocking(!ProgressController::IsUnlocked(feature, squad), BlockReason::PROGRESS);
  lock.SetBlocking(ManagementController::Current().ViewOnly(), BlockReason::ONLY_VIEW);
}

}  // namespace corvantis
