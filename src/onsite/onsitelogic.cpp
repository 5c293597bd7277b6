#include "onsite/onsitelogic.h"

#include <algorithm>
#include <cmath>

#include "engine/base/chance.h"
#include "engine/base/ignorecase.h"
#include "incidents/live/elements/incidentperson.h"
#include "model/catalogue/gamecontent.h"
#include "onsite/onsitescene.h"
#include "onsite/people/suspectobject.h"
#include "onsite/people/teammemberobject.h"
#include "staff/gear/equipmenttype.h"
#include "staff/teammember.h"

namespace corvantis::OnsiteLogic {
namespace {

using enum OnsiteItemType;
using Items = std::vector<std::shared_ptr<IncidentOnsiteItem>>;

bool IsAnyOf(OnsiteItemType type, std::initializer_list<OnsiteItemType> types) {
  return std::ranges::count(types, type);
}

// Appends it after all that blocks it.
void VisitBlockers(const Items& items, size_t index, std::vector<bool>& visited, Items& finished) {
  if (visited[index]) return;
  visited[index] = true;
  for (const std::string& id : items[index]->blockedBy) {
    const auto blocker =
        std::ranges::find_if(items, [&](auto& item) { return engine::EqualIgnoringCase(item->id, id); });
    if (blocker != items.end()) VisitBlockers(items, blocker - items.begin(), visited, finished);
  }
  finished.push_back(items[index]);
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

bool IsSuspect(OnsiteItemType type) { return IsSuspectThatCanFight(type) || type == SUSPECT_IN_CHAINS; }

bool IsSuspectThatCanFight(OnsiteItemType type) { return IsAnyOf(type, {SUSPECT, SUSPECT_FIGHTING}); }

bool IsInjured(OnsiteItemType type) {
  return IsAnyOf(type, {INJURED, INJURED_HEAVY, INJURED_UNSTABLE, INJURED_TO_HOSPITAL});
}

bool IsWork(OnsiteItemType type) {
  return IsAnyOf(type, {FIRE, TECH, SEARCH, WORK_POLICE, WORK_MEDICAL, BOMB, ONSITE_SEARCH});
}

bool RequiresPolice(OnsiteItemType type) { return IsSuspect(type) || IsAnyOf(type, {DEAD, WORK_POLICE, BOMB}); }

bool RequiresMedical(OnsiteItemType type) { return IsInjured(type) || IsAnyOf(type, {DEAD, WORK_MEDICAL}); }

bool RequiresFire(OnsiteItemType type) { return IsAnyOf(type, {FIRE, TECH}); }

WorkType GetWorkType(OnsiteItemType type) {
  static constexpr std::pair<OnsiteItemType, WorkType> BARS[] = {
      {FIRE, WorkType::FIRE},     {TECH, WorkType::TECH}, {WORK_MEDICAL, WorkType::MEDICAL},
      {SEARCH, WorkType::SEARCH}, {BOMB, WorkType::BOMB}, {ONSITE_SEARCH, WorkType::ONSITE_SEARCH},
      {DEAD, WorkType::DEAD}};
  for (const auto& [item, bar] : BARS)
    if (item == type) return bar;
  return WorkType::POLICE;
}

std::vector<OnsiteItemObject*> GetWorkableOnsiteItems(const OnsiteScene& stage, Condition condition) {
  std::vector<OnsiteItemObject*> found;
  for (OnsiteItemObject* item : stage.onsiteItems)
    if (item->IsWorkable() && condition(item->OnsiteType())) found.push_back(item);
  return found;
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

// His rate adds one point at most, so it only orders items that his occupation ranks alike.
float GetWorkPriority(const TeamMember& member, const OnsiteItemObject& item) {
  const float base = item.IsWorkable() ? member.GetBasePriority(item.OnsiteType()) : 0;
  return base == 0 ? 0 : base + engine::Clamp01(member.GetWorkReduction(item.OnsiteType()) / 100);
}

Items SortItems(const Items& items) {
  std::vector<bool> visited(items.size());
  Items finished;
  for (size_t i = 0; i < items.size(); ++i) VisitBlockers(items, i, visited, finished);
  std::ranges::reverse(finished);
  return finished;
}

std::vector<IFightable*> GetTargets(const OnsiteScene& stage, std::string_view attackerFaction) {
  std::vector<IFightable*> targets;
  if (attackerFaction != FRIENDLY_FACTION) targets.assign(stage.teamMembers.begin(), stage.teamMembers.end());
  for (OnsiteItemObject* item : stage.onsiteItems) {
    auto* suspect = item->IsWorkable() && IsSuspect(item->OnsiteType()) ? dynamic_cast<SuspectObject*>(item) : nullptr;
    if (suspect && suspect->Faction() != attackerFaction) targets.push_back(suspect);
  }
  return targets;
}

float WeaponStatSum(const OnsiteScene& stage, bool isAttackerSum, std::string_view suspectFaction) {
  float sum = 0;
  for (const IFightable* fighter : (isAttackerSum ? GetSuspectsFightable : GetTargets)(stage, suspectFaction))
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
