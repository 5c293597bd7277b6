#include "ui/state/progresscontroller.h"

#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "staff/squad.h"
#include "ui/state/managementcontroller.h"

namespace corvantis::ProgressController {

bool IsUnlocked(SquadFeature feature, const Squad* squad) {
  const ProgressData& progress = LevelDataHelper::GetProgressData();
  switch (feature) {
    case SquadFeature::NEW_SQUAD:
      return progress.newSquadUnlocked;
    case SquadFeature::PREDEFINED_SQUADS:
      return progress.predefinedSquadsUnlocked;
    case SquadFeature::DELETE_SQUAD:
      return progress.newSquadUnlocked || (squad && squad->members.empty());
    case SquadFeature::VEHICLE_SWAP:
      return progress.vehicleSwapUnlocked || (squad && !squad->vehicle);
    case SquadFeature::MEMBER_SWAP:
      return progress.teamMemberSwapUnlocked;
    case SquadFeature::GEAR_SWAP:
      return progress.gearSwapUnlocked;
    case SquadFeature::ADD_MEMBER:
      break;
  }
  return true;
}

bool Allows(SquadFeature feature, const Squad* squad) {
  return IsUnlocked(feature, squad) && !ManagementController::Current().ViewOnly();
}

}  // namespace corvantis::ProgressController
