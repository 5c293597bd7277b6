// What the player may do to squads: the career unlocks the features one by one, and the view-only mode locks them all.
// Buttons and drags ask here.
#pragma once

namespace corvantis {

class Squad;

enum class SquadFeature {
  NEW_SQUAD,
  PREDEFINED_SQUADS,
  DELETE_SQUAD,
  VEHICLE_SWAP,
  ADD_MEMBER,
  MEMBER_SWAP,
  GEAR_SWAP
};

namespace ProgressController {

// A squad without members may always be deleted, and one without a vehicle given one.
bool IsUnlocked(SquadFeature feature, const Squad* squad = nullptr);
// Unlocked, and not only on view.
bool Allows(SquadFeature feature, const Squad* squad = nullptr);

}  // namespace ProgressController
}  // namespace corvantis
