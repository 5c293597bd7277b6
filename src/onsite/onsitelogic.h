// The rule book of a stage: what each kind of item means, how fast who works, and who may attack whom.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "content/stage/onsiteitemtype.h"
#include "engine/base/math.h"

namespace corvantis {

class IFightable;
class IncidentInjured;
class IncidentOnsiteItem;
class OnsiteItemObject;
class OnsiteScene;
class Squad;
class SuspectObject;
class TeamMember;
enum class EquipmentBonus;
enum class ObjectType;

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
// The only service that may deal with it; NONE: any.
ObjectType KeptFor(const OnsiteItemObject& item);
// For a work or a dead body.
WorkType GetWorkType(OnsiteItemType type);

// Whatever their state.
std::vector<OnsiteItemObject*> GetAllOnsiteItems(const OnsiteScene& stage, Condition condition);
// Workable: active and not done.
std::vector<OnsiteItemObject*> GetWorkableOnsiteItems(const OnsiteScene& stage, Condition condition);
int GetWorkableOnsiteItemsCount(const OnsiteScene& stage, Condition condition);
std::vector<SuspectObject*> GetSuspects(const OnsiteScene& stage);
int GetInjuredCount(const OnsiteScene& stage);
std::vector<engine::Vector3> GetWaypointPositions(const OnsiteScene& stage);

// How much the member cares for the item, whoever else is there; 0: not at all.
float GetWorkPriority(const TeamMember& member, const OnsiteItemObject& item);
// Each game second. In an arrest only the handcuffs of his gear count.
float GetWorkRate(const TeamMember& member, const Squad& squad, const OnsiteItemObject& item);
float GearBonus(const TeamMember& member, EquipmentBonus bonus);
// Whether his first aid is too little for this patient.
bool NeedDoctor(const IncidentInjured& injured, const TeamMember& member);

struct BlockedOnsiteItem {
  std::shared_ptr<IncidentOnsiteItem> onsiteItem;
  int blockDepth = 0;  // how many blocked items its chain of blockers has, with itself; 11 at most
};
// Every item before those that block it.
std::vector<BlockedOnsiteItem> SortItems(const std::vector<std::shared_ptr<IncidentOnsiteItem>>& items);

// Whom the suspects of a faction may attack. With `onlyPolice` no other gangs.
std::vector<IFightable*> GetTargets(const OnsiteScene& stage, std::string_view attackerFaction,
                                    bool onlyPolice = false);
// The power of all weapons that the faction's free suspects have, or that their targets have. An empty faction stands
// for all suspects.
float WeaponStatSum(const OnsiteScene& stage, bool isAttackerSum, std::string_view suspectFaction);
bool FightDecision(const SuspectObject& suspect);

}  // namespace OnsiteLogic
}  // namespace corvantis
