/*
 * Builds staff from an occupation, equips them, seats them in squads and derives their price,
 * salary, work rate and rank. The constructor sets only what the occupation decides; InitNew then
 * adds health, rank, pay and default gear. Squad and member point at each other, the squad owning
 * and the member weakly, so both sides change together in AssignSquad and ReplaceMember. Gear is
 * linked back to its wearer in the same way by AssignGear, which also refreshes what depends on
 * it.
 */
#include "staff/teammember.h"

#include <algorithm>
#include <limits>

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "core/collections/saturate.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "level/duty.h"
#include "level/mails.h"
#include "level/stats/statistics.h"
#include "staff/gearinstance.h"
#include "staff/occupation.h"
#include "staff/squad.h"

namespace corvantis {
namespace {

constexpr int STARTING_RANKS = 4;

const GameConfig& Settings() { return *Config::instance().devConfig.game; }

// Lifts the draw into the upper half of the scale: 0.2 gives 0.6.
float RandomSkill() { return engine::Chance().Value() * 0.5f + 0.5f; }

}  // namespace

// occupation_ isn't listed: it comes from the constructor's kind.
void TeamMember::Describe(engine::Members<TeamMember>& m) {
  m.Base<PersonResource>();
  m("teamMemberSalaryModifier", &TeamMember::teamMemberSalaryModifier)("equippedGear", &TeamMember::equippedGear);
  m("hp", &TeamMember::hp)("weapon", &TeamMember::weapon)("weaponPower", &TeamMember::weaponPower);
  m("firstAid", &TeamMember::firstAid)("accuracy", &TeamMember::accuracy);
  m("drivingSkill", &TeamMember::drivingSkill)("technicalSkill", &TeamMember::technicalSkill);
  m("canBeAlone", &TeamMember::canBeAlone)("canUseGear", &TeamMember::canUseGear)("isHuman", &TeamMember::isHuman);
  m("injured", &TeamMember::injured)("injuredOnDutyNumber", &TeamMember::injuredOnDutyNumber);
  m("assignedSquad", &TeamMember::assignedSquad);
  m("daysAtHospital", &TeamMember::daysAtHospital)("daysAtReserve", &TeamMember::daysAtReserve);
  m("defaultGearInstance", &TeamMember::defaultGearInstance);
}

TeamMember::TeamMember(MemberType kind) : occupation_(&OccupationOf(kind)) {
  type = occupation_->service;
  // An occupation without a skill clears all three flags, which also denies it a hat and a driving
  // skill in InitNew.
  canBeAlone = canUseGear = isHuman = occupation_->skill != nullptr;
  // The occupation holds a pointer to the member field to fill, so one line serves whichever skill
  // it names.
  if (occupation_->skill) this->*occupation_->skill = RandomSkill();
}

void TeamMember::InitNew(PersonDetails::Builder builder) {
  if (isHuman) builder.SetHatIfNull(occupation_->hat);
  hp = FULL_HEALTH;
  // Whoever already drew driving as the occupation's skill keeps that value.
  if (drivingSkill == 0 && canBeAlone) drivingSkill = RandomSkill();
  builder.rank = engine::RandomRange(0, STARTING_RANKS);
  builder.age = Age::ADULT;
  // Matches the experience to the rank drawn. With a threshold of 100, rank 2 starts at 200, so
  // AddExperience promotes next at 300.
  experience = Settings().experienceThreshold * builder.rank;
  teamMemberSalaryModifier = engine::Round(engine::RandomRange(0.8f, 1.2f) * 100) / 100;
  AssignDefaultGear();
  PersonResource::InitNew(std::move(builder));
}

std::string TeamMember::OccupationName() const { return std::string(occupation_->name); }

void TeamMember::AssignSquad(const std::shared_ptr<Squad>& squad) {
  const auto self = shared_from_this();  // the old squad may be its only owner
  if (const auto old = assignedSquad.lock()) old->RemoveTeamMember(*this);
  assignedSquad = squad;
  if (squad) squad->members.push_back(self);
}

// Leaves its own seat first, so both may be of one squad: in A, B, C, when C replaces A, the squad
// becomes C, B. If the other has no squad, both end up in the reserve.
void TeamMember::ReplaceMember(TeamMember& other) {
  // Replacing itself would otherwise send it to the reserve.
  if (&other == this) return;
  const auto self = shared_from_this();
  AssignSquad(nullptr);
  const auto squad = other.assignedSquad.lock();
  if (!squad) return;
  assignedSquad = squad;
  // The seat is found by looking for the other, so this has to come before the other leaves.
  squad->members.insert(std::ranges::find(squad->members, other.shared_from_this()), self);
  other.AssignSquad(nullptr);
}

// The old gear's link is cleared before the new one is set, so handing in the gear already worn
// leaves it linked. The weapon, hat and price are worked out from equippedGear and so come after
// the swap.
void TeamMember::AssignGear(std::shared_ptr<GearInstance> gear) {
  if (equippedGear) equippedGear->assignedTo.reset();
  equippedGear = std::move(gear);
  if (equippedGear) equippedGear->assignedTo = weak_from_this();
  TakeWeaponFromGear();
  // With nothing worn the hat stays as it is.
  if (const GearType* worn = WornGearType(); worn && appearance) FindSuitableHat(*worn);
  UpdatePrice();
}

// The instance is made once and kept, so a return to default gear gives back the same one.
void TeamMember::AssignDefaultGear() {
  if (!defaultGearInstance) defaultGearInstance = std::make_shared<GearInstance>(std::string(occupation_->defaultGear));
  AssignGear(defaultGearInstance);
}

const GearType* TeamMember::WornGearType() const { return equippedGear ? equippedGear->GetGearType().get() : nullptr; }

// Only the best weapon is looked at. If that one has no range, the weapon is empty and its power
// 0.
void TeamMember::TakeWeaponFromGear() {
  const EquipmentType* best = equippedGear ? equippedGear->GetBestWeapon() : nullptr;
  const bool ranged = best && best->range > 0;
  weapon = ranged ? best->id : "";
  weaponPower = ranged ? best->WeaponPower() : 0;
}

void TeamMember::FindSuitableHat(const GearType& gear) {
  if (gear.hatType != HatType::NONE)
    appearance->SetGearHat(gear.hatType);
  else
    appearance->TryToSetPreviousHat();
}

// Rounded down to a multiple of 50: 1234 gives 1200.
int TeamMember::GetPersonPrice() const {
  const GearType* gear = WornGearType();
  return (GetPriceWithoutGear() + (gear ? gear->price : 0)) / 50 * 50;
}

int TeamMember::GetPriceWithoutGear() const { return Settings().economy->baseTeamMemberPrice; }

// Pays for the best of the three skills, not their sum, with driving on top. Rounded down to tens:
// 1287 gives 1280.
int TeamMember::GetSalary() const {
  const float best = std::max({accuracy, technicalSkill, firstAid});
  return Saturated(GetSalaryOfTeamMember(best, drivingSkill, Rank())) / 10 * 10;
}

// The personal modifier scales what skills and rank are worth, not the upkeep: a worth of 200 at
// 1.1 with an upkeep of 50 gives 270.
float TeamMember::GetSalaryOfTeamMember(float skills, float drive, float rank) const {
  const EconomyConfig& economy = *Settings().economy;
  const float worth =
      economy.teamMemberSkillPrice * skills + economy.teamMemberDrivePrice * drive + economy.teamMemberRankPrice * rank;
  return teamMemberSalaryModifier * worth + economy.baseTeamMemberUpkeep;
}

float TeamMember::GetBasePriority(OnsiteItemType item) const { return occupation_->WorkOn(item).priority; }

float TeamMember::GetBaseEfficiency(OnsiteItemType item) const { return occupation_->WorkOn(item).efficiency; }

// An occupation without a skill must mark no work as skilled, since its null pointer would be
// followed here.
float TeamMember::GetSkillValue(OnsiteItemType item) const {
  return occupation_->WorkOn(item).isSkilled ? this->*occupation_->skill : 0;
}

float TeamMember::GetWorkReduction(OnsiteItemType item) const {
  const auto squad = assignedSquad.lock();
  return GetWorkReduction(item, WornGearType(), squad ? squad->GetVehicleType() : nullptr);
}

float TeamMember::GetWorkReduction(OnsiteItemType item, const GearType* gear, const VehicleType* vehicle) const {
  const float base = GetBaseEfficiency(item);
  // Gear, vehicle and skill can't open up work that the occupation doesn't do.
  if (base == 0) return 0;
  // Rank multiplies the base alone; the rest is added. A base of 2 at rank 3 with a bonus of 0.1
  // gives 2.6, and a skill of 0.7 makes it 3.3.
  return base * (1 + Settings().bonusEfficiencyForOneRankLevel * Rank()) + GetSkillValue(item) +
         (gear ? gear->GetEquipmentBonusEfficiency(item) : 0) +
         (vehicle ? vehicle->GetVehicleBonusEfficiency(item) : 0);
}

void TeamMember::AddExperience(float value) {
  experience += value;
  const int maxRank = Settings().maxRank;
  const float earned = std::min(experience / Settings().experienceThreshold, static_cast<float>(maxRank));
  // Stops unless a whole new rank is reached. At the highest rank the cap keeps this from passing
  // again. Written as a negation so that a NaN from 0 / 0 stops here too.
  if (!(earned >= Rank() + 1)) return;
  // One large gain may skip ranks, with a single notice for the last.
  appearance->rank = static_cast<int>(earned);
  if (const auto squad = assignedSquad.lock(); squad && squad->reinforcements) return;  // their own chief hears of it
  if (Rank() < maxRank)
    LevelDataHelper::SendPromotionMail(*this);
  else
    engine::Log("Team Member: " + FullName() + " achieved max rank");
  LevelDataHelper::ActiveStatistics().NotifyTeamMemberEvent(shared_from_this(), TeamMemberEventType::NEW_LEVEL);
}

int TeamMember::GetDaysToHeal() const {
  // Step by step, so that it rounds as the hospital does.
  const float step = Settings().healAmount;
  int days = 0;
  // From 55 with steps of 20 health goes 75, 95, 115: 3 days. A step that doesn't raise health
  // would loop forever, so it gives the largest int instead.
  for (float health = hp; health < FULL_HEALTH; health += step, ++days)
    if (health + step <= health) return std::numeric_limits<int>::max();
  return days;
}

// Leaves hp as it is.
void TeamMember::SetAsHealed() {
  injured = false;
  injuredOnDutyNumber = 0;
  daysAtHospital = 0;
}

}  // namespace corvantis
