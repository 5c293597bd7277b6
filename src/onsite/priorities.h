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

// With `onlyCurrentItems` what is blocked counts for nothing. Never negative. The item remembers it.
float EffectivePriority(const Seeker& seeker, OnsiteItemObject& item, bool onlyCurrentItems);
// Null where there is none, and for the unarmed during a fight. What is worth most but kept for another service leaves
// him only the suspects.
OnsiteItemObject* GetMaxPriorityObject(const Seeker& seeker, bool onlyCurrentItems);

// What his work was worth to him when he took it on; 0 without any.
float GetMemberTaskPriority(const TeamMemberObject& member);
// -1, 0 or 1, the lower first: by that, or by what this item is worth to each.
int CompareByPriority(const TeamMemberObject& x, const TeamMemberObject& y);
int CompareByPriority2(const TeamMemberObject& x, const TeamMemberObject& y, const OnsiteItemObject& item);
// Whether the item isn't overrun, or is worth as much to somebody as to the last of those who may stay.
bool CheckOtherMemberPriorities(const OnsiteItemObject& item, float currentPriority);

}  // namespace Priorities
}  // namespace corvantis
