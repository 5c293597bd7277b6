// Which item a member takes on next.
#pragma once
#include "content/stage/onsiteitemtype.h"

namespace corvantis {

class OnsiteItemObject;
class SquadObject;
class TeamMember;
class TeamMemberObject;

namespace Priorities {

// How many may work on one such item at once.
int WorkLimit(OnsiteItemType type);
// Whether a worker is so much better than another that he takes his place.
bool ShouldChangeMember(float myWorkReduction, float otherWorkReduction);

struct Seeker {
  const TeamMember& member;
  SquadObject& squad;
  TeamMemberObject* outside = nullptr;  // null while he sits in the vehicle
};

// With `onlyCurrentItems` what is blocked counts for nothing. Never negative.
float EffectivePriority(const Seeker& seeker, const OnsiteItemObject& item, bool onlyCurrentItems);
// Null where there is none, and for the unarmed during a fight. What is worth most but kept for another service leaves
// him only the suspects.
OnsiteItemObject* GetMaxPriorityObject(const Seeker& seeker, bool onlyCurrentItems);

}  // namespace Priorities
}  // namespace corvantis
