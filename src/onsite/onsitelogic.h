// The rule book of a stage: what each kind of item means, and who may attack whom. A member's work rate is
// TeamMember::GetWorkReduction.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "content/stage/onsiteitemtype.h"
#include "content/stage/worktype.h"

namespace corvantis {

class IFightable;
class IncidentOnsiteItem;
class OnsiteItemObject;
class OnsiteScene;
class SuspectObject;
class TeamMember;

namespace OnsiteLogic {

inline constexpr float INJURED_THRESHOLD = 50;  // with less health a member or suspect goes down
inline constexpr std::string_view DEFAULT_FACTION = "__default";
inline constexpr std::string_view FRIENDLY_FACTION = "FRIENDLY";  // never attacks the staff

using Condition = bool (*)(OnsiteItemType);
bool IsSuspect(OnsiteItemType type);  // this and IsInjured: not once they sit in a vehicle
bool IsSuspectThatCanFight(OnsiteItemType type);
bool IsInjured(OnsiteItemType type);
bool IsWork(OnsiteItemType type);
bool RequiresPolice(OnsiteItemType type);
bool RequiresMedical(OnsiteItemType type);
bool RequiresFire(OnsiteItemType type);
template <OnsiteItemType WANTED>
bool Is(OnsiteItemType type) {
  return type == WANTED;
}
// For a work or a dead body.
WorkType GetWorkType(OnsiteItemType type);

// Workable: active and not done.
std::vector<OnsiteItemObject*> GetWorkableOnsiteItems(const OnsiteScene& stage, Condition condition);
int GetWorkableOnsiteItemsCount(const OnsiteScene& stage, Condition condition);
std::vector<SuspectObject*> GetSuspects(const OnsiteScene& stage);
int GetInjuredCount(const OnsiteScene& stage);

// How much the member cares for the item, whoever else is there; 0: not at all.
float GetWorkPriority(const TeamMember& member, const OnsiteItemObject& item);
// Every item before those that block it.
std::vector<std::shared_ptr<IncidentOnsiteItem>> SortItems(
    const std::vector<std::shared_ptr<IncidentOnsiteItem>>& items);

// Whom the suspects of a faction may attack.
std::vector<IFightable*> GetTargets(const OnsiteScene& stage, std::string_view attackerFaction);
// The weapons of the faction's free suspects (of all, for an empty one), or else those of their targets.
float WeaponStatSum(const OnsiteScene& stage, bool isAttackerSum, std::string_view suspectFaction);
bool FightDecision(const SuspectObject& suspect);

}  // namespace OnsiteLogic
}  // namespace corvantis
