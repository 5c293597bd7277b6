#include "incidents/map/scenehints.h"

#include <algorithm>

#include "city/location.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/templates.h"
#include "core/text/lxmanager.h"
#include "engine/base/enumtable.h"
#include "engine/base/ignorecase.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentscene.h"
#include "map/fire/bigfiregrid.h"

namespace corvantis {
namespace {

constexpr float URGENT_REACT_TIME = 550;  // game seconds

struct HintKind {
  HintType type;
  const char* textKey = "";
  int priority = 0;
  SceneType service = {};
};
constexpr HintKind HINT_KINDS[] = {
    {HintType::POLICE, "policeIntervention", 100, SceneType::POLICE},
    {HintType::MEDIC, "medicalInvervention", 100, SceneType::MEDICAL},
    {HintType::FIRE_UNIT, "fireIntervention", 100, SceneType::FIRE},
    {HintType::TECH, "fireIntervention", 100, SceneType::FIRE},
    {HintType::URGENT, "urgent", 100, SceneType::SEARCH},
    {HintType::BOMB, "bomb", 90, SceneType::POLICE},
    {HintType::DOCTOR, "heavyInjured", 90, SceneType::MEDICAL},
    {HintType::BIG_FIRE, "fireSpreading", 90, SceneType::FIRE},
    {HintType::ROAD_BLOCK, "roadBlock", 50, SceneType::POLICE},
    {HintType::SEARCH, "search", 10, SceneType::SEARCH},
    {HintType::DEAD, "deceased", 10, SceneType::MEDICAL},
    {HintType::CHASE, "chase", 10, SceneType::POLICE},
    {HintType::ARREST, "arrest", 8, SceneType::POLICE},
    {HintType::ARMED, "armed2", 5, SceneType::POLICE},
    // Nobody is told of these.
    {HintType::BIG_TECH},
    {HintType::FIRE},
    {HintType::LADDER},
    {HintType::SNOW_TECH},
};
static_assert(engine::AllOf<HintType>([](HintType type) {
                return std::ranges::count(HINT_KINDS, type, &HintKind::type) == 1;
              }),
              "a hint lacks its row");

const HintKind& KindOf(HintType type) { return *std::ranges::find(HINT_KINDS, type, &HintKind::type); }

template <class Item>
int CountActive(const IncidentScene& scene, std::type_identity_t<bool (*)(const Item&)> fits = nullptr) {
  return static_cast<int>(std::ranges::count_if(
      scene.ItemsOf<Item>(), [&](const auto& item) { return item->isActive && (!fits || fits(*item)); }));
}

std::string PeopleText(int count, const std::string& one, const std::string& many) {
  if (count == 0) return {};
  return SceneHints::GetLeString(count == 1 ? "one" + one : (count <= SceneHints::FEW_PEOPLE ? "few" : "group") + many);
}

// Work that is still to come counts too.
template <class Work>
std::string WorkText(const IncidentScene& scene, float large, const char* smallKey, const char* largeKey) {
  float sum = 0;
  for (const auto& work : scene.ItemsOf<Work>()) sum += work->workAmount;
  return sum > 0 ? SceneHints::GetLeString(sum < large ? smallKey : largeKey) : "";
}

bool MaySpread(const IncidentScene& scene, bool (*isGrowing)(const IncidentFireWork&)) {
  return scene.location && BigFireGrid::InCity(scene.location->position).fuel > 0 &&
         CountActive<IncidentFireWork>(scene, isGrowing) > 0;
}

// Reads from the script which weapons are possible. The player isn't meant to know which one was drawn.
WeaponPossiblity WeaponOf(const GenericIncidentElementTemplate& suspect) {
  const std::string& script = suspect.properties.raw;
  const auto word = std::ranges::search(script, std::string_view("weapon"), {}, engine::LowerCase);
  if (word.empty()) return WeaponPossiblity::NO_WEAPON;
  const std::string_view clause(word.begin(), std::find(word.begin(), script.end(), ';'));
  if (clause.find("e_fist") == clause.npos) return WeaponPossiblity::ARMED;
  return clause.find('|') == clause.npos ? WeaponPossiblity::NO_WEAPON : WeaponPossiblity::POSSIBLE;
}

}  // namespace

std::string SceneHints::GetLeString(std::string_view shortKey) {
  return LXManager::Get("text.descriptions.sceneHints_" + std::string(shortKey));
}

bool SceneHints::Has(HintType type) const { return std::ranges::count(hints, type, &HintDetails::type) > 0; }

void SceneHints::Add(HintType type, const std::string& details) {
  const HintKind& kind = KindOf(type);
  hints.push_back({type, GetLeString(kind.textKey) + details, kind.priority, kind.service});
}

void SceneHints::Toggle(HintType type, bool present) {
  if (!present) std::erase_if(hints, [&](const HintDetails& hint) { return hint.type == type; });
  if (present && !Has(type)) Add(type);
}

void SceneHints::Evaluate() {
  CheckPolice();
  CheckMedical();
  if (CountActive<IncidentFireWork>(scene_))
    Add(HintType::FIRE_UNIT, WorkText<IncidentFireWork>(scene_, LARGE_FIRE, "fire", "largeFire"));
  if (CountActive<IncidentTechWork>(scene_))
    Add(HintType::TECH, WorkText<IncidentTechWork>(scene_, LARGE_TECH_WORK, "tech", "largeTech"));
  Toggle(HintType::BOMB, CountActive<IncidentDefuseBombWork>(scene_));
  Toggle(HintType::DOCTOR, CountActive<IncidentInjured>(scene_, [](auto& injured) { return injured.hpchange != 0; }));
  Toggle(HintType::SEARCH, CountActive<IncidentSearchWork>(scene_));
  Toggle(HintType::ROAD_BLOCK, scene_.roadBlock > 0);
  CheckDead();
  CheckBigFireRisk();
  CheckArrest();
  Toggle(HintType::CHASE, scene_.onMove);
  Toggle(HintType::URGENT, scene_.timeToReact <= URGENT_REACT_TIME);
  CheckArmed();
  std::ranges::stable_sort(hints, std::greater(), &HintDetails::priority);
  announced.clear();
  for (const HintDetails& hint : hints) announced.push_back(hint.type);
}

void SceneHints::UpdateShowInHint() {
  CheckDead();
  UpdateMedicalVisibility();
  if (const auto risk = std::ranges::find(hints, HintType::BIG_FIRE, &HintDetails::type); risk != hints.end())
    risk->showInHint = MaySpread(scene_, [](auto& fire) { return fire.workChange > 0 && fire.showInHint; });
  CheckArmed();
  CheckArrest();
  updateShowInfo();
}

void SceneHints::UpdateChase() {
  Toggle(HintType::CHASE, scene_.onMove);
  updateShowInfo();
}

void SceneHints::CheckPolice() {
  const auto needsPolice = [](const IncidentSuspect& suspect) {
    return suspect.prison || suspect.aggressiveness > 0 || (suspect.bill >= 1 && suspect.reprimandWork > 0);
  };
  if (!CountActive<IncidentSuspect>(scene_, needsPolice) && !CountActive<IncidentPoliceWork>(scene_)) return;
  const int suspects = CountActive<IncidentSuspect>(scene_);
  if (suspects > 0)
    for (const auto& suspect : scene_.sceneTemplate.suspects)
      weaponPossiblity = std::max(weaponPossiblity, WeaponOf(suspect));
  std::string details = PeopleText(suspects, "Suspect", "Suspects");
  if (weaponPossiblity == WeaponPossiblity::ARMED) details += GetLeString("armed");
  if (weaponPossiblity == WeaponPossiblity::POSSIBLE) details += GetLeString("possiblyArmed");
  Add(HintType::POLICE, details);
}

void SceneHints::CheckMedical() {
  const int injured = CountActive<IncidentInjured>(scene_, [](auto& person) { return person.hp > 0; });
  if (injured || CountActive<IncidentMedicalWork>(scene_))
    Add(HintType::MEDIC, PeopleText(injured, "Injured", "Injured"));
  UpdateMedicalVisibility();
}

void SceneHints::UpdateMedicalVisibility() {
  const auto hint = std::ranges::find(hints, HintType::MEDIC, &HintDetails::type);
  if (hint == hints.end()) return;
  hint->showInHint = CountActive<IncidentInjured>(scene_, [](auto& one) { return one.hp > 0 && one.showInHint; }) ||
                     CountActive<IncidentMedicalWork>(scene_, [](auto& work) { return work.showInHint; });
}

void SceneHints::CheckDead() {
  const auto isDead = [](const auto& person) {
    return person->onsiteItemType == OnsiteItemType::DEAD || (person->hp <= 0 && person->isActive);
  };
  if (std::ranges::any_of(scene_.ItemsOf<IncidentPerson>(), isDead)) Toggle(HintType::DEAD, true);
}

// Only a squad on site can tell of the risk.
void SceneHints::CheckBigFireRisk() {
  const bool isCityFire = BigFireGrid::current && scene_.IsBigFire();
  if (!isCityFire && !MaySpread(scene_, [](auto& fire) { return fire.workChange > 0; })) return;
  Add(HintType::BIG_FIRE);
  hints.back().showInHint = isCityFire;
}

void SceneHints::CheckArrest() {
  Toggle(HintType::ARREST, CountActive<IncidentSuspect>(scene_, [](auto& suspect) { return suspect.prison; }));
}

void SceneHints::CheckArmed() {
  const auto isArmed = [](const IncidentSuspect& suspect) { return suspect.prison && suspect.HasDangerousWeapon(); };
  Toggle(HintType::ARMED, CountActive<IncidentSuspect>(scene_, isArmed));
}

}  // namespace corvantis
