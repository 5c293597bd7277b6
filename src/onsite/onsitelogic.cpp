#include "onsite/onsitelogic.h"

#include <algorithm>
#include <cmath>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "content/stage/onsitekind.h"
#include "engine/base/chance.h"
#include "engine/base/enumtable.h"
#include "engine/base/ignorecase.h"
#include "incidents/live/elements/incidentperson.h"
#include "onsite/onsitescene.h"
#include "onsite/people/suspectobject.h"
#include "onsite/people/teammemberobject.h"
#include "staff/squad.h"
#include "staff/teammember.h"

namespace corvantis::OnsiteLogic {
namespace {

using enum OnsiteItemType;
using Items = std::vector<std::shared_ptr<IncidentOnsiteItem>>;

bool Needs(OnsiteItemType type, SceneType service) { return HasAll(OnsiteKind::Of(type).needs, service); }

size_t IndexOf(const Items& items, const std::string& id) {
  return std::ranges::find_if(items, [&](auto& item) { return engine::EqualIgnoringCase(item->id, id); }) -
         items.begin();
}

// The steps are counted, since items may block each other in a ring.
void BlockedByDepth(const Items& items, size_t index, int& depth, int& steps) {
  constexpr int MOST_STEPS = 11;
  if (index == items.size() || items[index]->blockedBy.empty() || steps++ >= MOST_STEPS) return;
  for (const std::string& id : items[index]->blockedBy) {
    const size_t blocker = IndexOf(items, id);
    if (blocker == index) break;
    BlockedByDepth(items, blocker, depth, steps);
  }
  ++depth;
}

// Appends it after all that blocks it.
void VisitBlockers(const Items& items, size_t index, std::vector<bool>& visited,
                   std::vector<BlockedOnsiteItem>& finished) {
  if (index == items.size() || visited[index]) return;
  visited[index] = true;
  for (const std::string& id : items[index]->blockedBy) VisitBlockers(items, IndexOf(items, id), visited, finished);
  int depth = 0, steps = 0;
  BlockedByDepth(items, index, depth, steps);
  finished.push_back({items[index], depth});
}

std::vector<IFightable*> GetSuspectsFightable(const OnsiteScene& stage, std::string_view faction) {
  std::vector<IFightable*> fighters;
  for (SuspectObject* suspect : GetSuspects(stage))
    if (IsSuspectThatCanFight(suspect->OnsiteType()) && (faction.empty() || suspect->Faction() == faction))
      fighters.push_back(suspect);
  return fighters;
}

float WeaponStat(const IFightable& fighter) {
  const std::string id = fighter.Weapon(true);
  const auto weapon = id.empty() ? nullptr : GameContent::instance().GetEquipmentTypeById(id);
  return weapon ? weapon->WeaponPower() : 0;
}

}  // namespace

bool IsSuspect(OnsiteItemType type) { return OnsiteKind::Of(type).group == OnsiteKind::SUSPECT; }
bool IsSuspectThatCanFight(OnsiteItemType type) { return type == SUSPECT || type == SUSPECT_FIGHTING; }
bool IsInjured(OnsiteItemType type) { return OnsiteKind::Of(type).group == OnsiteKind::INJURED; }
bool IsWork(OnsiteItemType type) { return OnsiteKind::Of(type).group == OnsiteKind::WORK; }

bool RequiresPolice(OnsiteItemType type) { return Needs(type, SceneType::POLICE); }
bool RequiresMedical(OnsiteItemType type) { return Needs(type, SceneType::MEDICAL); }
bool RequiresFire(OnsiteItemType type) { return Needs(type, SceneType::FIRE); }

ObjectType KeptFor(const OnsiteItemObject& item) {
  using enum ObjectType;
  constexpr engine::EnumTable<OnlyFor::FIREFIGHTERS, ObjectType> SERVICES = {{NONE, POLICE, MEDICAL, FIRE}};
  return SERVICES[item.onsiteItem->onlyFor];
}

WorkType GetWorkType(OnsiteItemType type) {
  const auto& bar = OnsiteKind::Of(type).bar;
  return bar ? bar->type : WorkType::POLICE;
}

std::vector<OnsiteItemObject*> GetAllOnsiteItems(const OnsiteScene& stage, Condition condition) {
  std::vector<OnsiteItemObject*> items = stage.onsiteItems;
  std::erase_if(items, [=](const OnsiteItemObject* item) { return !condition(item->OnsiteType()); });
  return items;
}

std::vector<OnsiteItemObject*> GetWorkableOnsiteItems(const OnsiteScene& stage, Condition condition) {
  std::vector<OnsiteItemObject*> items = GetAllOnsiteItems(stage, condition);
  std::erase_if(items, [](const OnsiteItemObject* item) { return !item->IsWorkable(); });
  return items;
}

int GetWorkableOnsiteItemsCount(const OnsiteScene& stage, Condition condition) {
  return static_cast<int>(std::ranges::count_if(stage.onsiteItems, [&](const OnsiteItemObject* item) {
    return item->IsWorkable() && condition(item->OnsiteType());
  }));
}

std::vector<SuspectObject*> GetSuspects(const OnsiteScene& stage) {
  std::vector<SuspectObject*> suspects;
  for (OnsiteItemObject* item : GetWorkableOnsiteItems(stage, IsSuspect))
    if (auto* suspect = dynamic_cast<SuspectObject*>(item)) suspects.push_back(suspect);
  return suspects;
}

int GetInjuredCount(const OnsiteScene& stage) { return GetWorkableOnsiteItemsCount(stage, IsInjured); }

std::vector<engine::Vector3> GetWaypointPositions(const OnsiteScene& stage) {
  std::vector<engine::Vector3> positions;
  for (const OnsiteItemObject* waypoint : stage.waypoints) positions.push_back(waypoint->Position());
  return positions;
}

// His rate adds one point at most, so it only orders items that his occupation ranks alike.
float GetWorkPriority(const TeamMember& member, const OnsiteItemObject& item) {
  const float base = item.IsWorkable() ? member.GetBasePriority(item.OnsiteType()) : 0;
  return base == 0 ? 0 : base + engine::Clamp01(member.GetWorkReduction(item.OnsiteType()) / 100);
}

float GetWorkRate(const TeamMember& member, const Squad& squad, const OnsiteItemObject& item) {
  const auto* suspect = dynamic_cast<const SuspectObject*>(&item);
  if (!suspect || !suspect->suspect.prison) return member.GetWorkReduction(item.OnsiteType());
  const float bare = member.GetWorkReduction(item.OnsiteType(), nullptr, squad.GetVehicleType());
  return bare == 0 ? 0 : bare + GearBonus(member, EquipmentBonus::HANDCUFFS);
}

float GearBonus(const TeamMember& member, EquipmentBonus bonus) {
  const GearType* gear = member.WornGearType();
  return gear ? gear->SumBonus(bonus) : 0;
}

bool NeedDoctor(const IncidentInjured& injured, const TeamMember& member) {
  const float loss = std::abs(injured.hpchange);
  return member.GetWorkReduction(injured.onsiteItemType) * loss <= loss;
}

std::vector<BlockedOnsiteItem> SortItems(const Items& items) {
  std::vector<bool> visited(items.size());
  std::vector<BlockedOnsiteItem> finished;
  for (size_t i = 0; i < items.size(); ++i) VisitBlockers(items, i, visited, finished);
  std::ranges::reverse(finished);
  return finished;
}

std::vector<IFightable*> GetTargets(const OnsiteScene& stage, std::string_view attackerFaction, bool onlyPolice) {
  std::vector<IFightable*> targets;
  if (attackerFaction != FRIENDLY_FACTION) targets.assign(stage.teamMembers.begin(), stage.teamMembers.end());
  for (SuspectObject* suspect : GetSuspects(stage)) {
    if (suspect->Faction() == attackerFaction) continue;
    if (!onlyPolice || suspect->Faction() == DEFAULT_FACTION) targets.push_back(suspect);
  }
  return targets;
}

float WeaponStatSum(const OnsiteScene& stage, bool isAttackerSum, std::string_view suspectFaction) {
  float sum = 0;
  for (const IFightable* fighter :
       isAttackerSum ? GetSuspectsFightable(stage, suspectFaction) : GetTargets(stage, suspectFaction))
    sum += WeaponStat(*fighter);
  return sum;
}

// Against the unarmed the odds are infinite and he always fights; with no weapon on either side they are no number,
// and he never does.
bool FightDecision(const SuspectObject& suspect) {
  const float aggressiveness = suspect.suspect.aggressiveness;
  if (!IsSuspectThatCanFight(suspect.OnsiteType()) || suspect.Done() || aggressiveness <= 0) return false;
  if (aggressiveness >= 1) return true;
  const OnsiteScene& stage = suspect.onsiteScene;
  const float odds =
      std::sqrt(WeaponStatSum(stage, true, suspect.Faction()) / WeaponStatSum(stage, false, suspect.Faction()));
  return engine::Chance().Value() < aggressiveness * (1 - aggressiveness * (2 - suspect.HitPoints() / 100 - odds));
}

}  // namespace corvantis::OnsiteLogic
