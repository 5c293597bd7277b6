/*
 * Turns the figures of members, vehicles and gear into Skill lines, each with a translated name, a
 * value and mostly a maximum that its bar is measured against. Lines of vehicles and gear go
 * through AddSkillLine, which drops zeros, so they show only what the thing has. Lines of members
 * are chosen in GetSkills, which shows a human's work even at 0. Shares from 0 to 1 become per
 * cent in ShareLine.
 */
#include "staff/skilllines.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "core/collections/lists.h"
#include "core/text/lxmanager.h"
#include "engine/base/enumtable.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

constexpr const char* WHOLE_NUMBER = "{0:0}";

// The strings are the ends of text keys for LineName, not what the player reads. Their order here
// is the order on screen.
constexpr std::pair<const char*, OnsiteItemType> EFFICIENCY_LINES[] = {{"Suspects", OnsiteItemType::SUSPECT},
                                                                       {"Injured", OnsiteItemType::INJURED},
                                                                       {"Critically injured", OnsiteItemType::DYING},
                                                                       {"Fire", OnsiteItemType::FIRE},
                                                                       {"Technical", OnsiteItemType::TECH},
                                                                       {"Search", OnsiteItemType::SEARCH},
                                                                       {"Bomb", OnsiteItemType::BOMB}};

// Indexed by VehicleBonus, so the names must follow the order of its values, with DYING the last.
// They are ends of text keys too.
constexpr engine::EnumTable<VehicleBonus::DYING, const char*> VEHICLE_BONUS_NAMES = {
    {"Search bonus", "Help injured bonus", "Extinguish fire bonus", "Technical work bonus", "High altitude work bonus",
     "Critical injury stabilization bonus"}};

// Of all vehicles, so that their bars can be compared.
float HighestBonus(VehicleBonus bonus) {
  // Starting at 1 keeps the maximum above 0 and stops small bonuses from filling the bar: if the
  // best vehicle has 0.5, it shows half.
  float highest = 1;
  for (const auto& vehicle : GameContent::instance().GetAllVehicles())
    if (const auto found = vehicle->bonuses.find(bonus); found != vehicle->bonuses.end())
      highest = std::max(highest, found->second);
  return highest;
}

// "Damage" is looked up as "text.descriptions.Damage".
std::string LineName(const std::string& name) { return LXManager::Get("text.descriptions." + name); }

// Unless its value is 0.
void AddSkillLine(std::vector<Skill>& lines, const std::string& name, float value, float maxValue = 1,
                  std::string format = Skill::DEFAULT_FORMAT) {
  if (value != 0) lines.emplace_back(LineName(name), value, maxValue, false, std::move(format));
}

// Damage is a share of the highest of all gear. For the fire rate a smaller figure is better: with
// a minimum of 0.1, gear at 0.2 gets 0.1 / 0.2 = 0.5. The checks for 0 come before the divisions.
void AddWeaponStatsForGear(std::vector<Skill>& lines, const GearType& gear) {
  const GameContent& content = GameContent::instance();
  if (gear.GetDamage() != 0) AddSkillLine(lines, "Damage", gear.GetDamage() / content.GetMaxDamageGear());
  AddSkillLine(lines, "Accuracy", gear.GetAccuracy());
  if (gear.GetMaxFireRate() != 0)
    AddSkillLine(lines, "Fire Rate", content.GetMinFireRateGear() / gear.GetMaxFireRate());
}

}  // namespace

namespace TeamMemberSkillTooltip {

Skill PrimarySkill(const TeamMember& member) {
  const auto line = [](const char* name, float value) { return ShareLine(LineName(name), value); };
  if (member.type == ObjectType::MEDICAL) return line("skillMedical", member.firstAid);
  if (member.type == ObjectType::FIRE) return line("skillFire", member.technicalSkill);
  // Other services get this line with the value 0, by which GetSkills knows to leave it out.
  return line("skillPolice",
              member.type == ObjectType::POLICE || member.type == ObjectType::ARMY ? member.accuracy : 0);
}

std::vector<Skill> GetSkills(const TeamMember& member, std::function<float(OnsiteItemType)> efficiency) {
  std::vector<Skill> lines;
  if (member.isHuman) lines.push_back(ShareLine(LineName("Driving"), member.drivingSkill));
  if (Skill primary = PrimarySkill(member); primary.value != 0) lines.push_back(std::move(primary));
  if (member.isHuman) lines.emplace_back(LineName("Efficiencies"), true);
  // Without a function the figures come from GetWorkReduction. Humans get all seven lines, others
  // only those above 0.
  for (const auto& [name, item] : EFFICIENCY_LINES)
    if (const float value = efficiency ? efficiency(item) : member.GetWorkReduction(item); member.isHuman || value > 0)
      lines.emplace_back(LineName(name), value, EFFICIENCY_MAX_VALUE);
  return lines;
}

std::vector<Skill> GetBaseSkills(const TeamMember& member) {
  // The lambda holds the member by reference, which is enough because GetSkills calls it only
  // before returning.
  return GetSkills(member, [&](OnsiteItemType item) { return member.GetBaseEfficiency(item); });
}

}  // namespace TeamMemberSkillTooltip

Skill ShareLine(std::string name, float share) {
  // A share of 0.35 becomes 35 of 100.
  return Skill(std::move(name), share * 100, 100, false, LXManager::Get("text.percent"));
}

std::vector<Skill> GetVehicleSkills(const VehicleType& vehicle) {
  std::vector<Skill> lines;
  // The scale is fixed until a vehicle exceeds it: a speed of 150 fills half of 300, while 320 is
  // measured against itself and fills the bar. Seats and water work the same way.
  AddSkillLine(lines, "Top speed", vehicle.maxSpeed, std::max(vehicle.maxSpeed, 300.f),
               LXManager::Get("text.management.speed"));
  AddSkillLine(lines, "Transport seats", vehicle.transportSeats, std::max(vehicle.transportSeats, 6), WHOLE_NUMBER);
  AddSkillLine(lines, "Water capacity", vehicle.waterCapacity, std::max(vehicle.waterCapacity, 40.f), WHOLE_NUMBER);
  AddSkillLine(lines, "ARMOR", vehicle.armour);
  for (const auto& [bonus, value] : vehicle.bonuses)
    AddSkillLine(lines, VEHICLE_BONUS_NAMES[bonus], value, HighestBonus(bonus));
  return lines;
}

std::vector<Skill> GetGearSkills(const GearType& gear, float mostShown) {
  std::vector<Skill> lines;
  if (gear.type == ObjectType::POLICE || gear.type == ObjectType::ARMY) AddWeaponStatsForGear(lines, gear);
  // The kinds are gathered first, each once, because several pieces may give the same bonus and it
  // should make one line with the sum.
  std::vector<EquipmentBonus> kinds;
  for (const EquipmentType* piece : gear.Pieces())
    for (const auto& [bonus, value] : piece->bonuses)
      if (bonus != EquipmentBonus::NONE) AddDistinct(kinds, bonus);
  for (const EquipmentBonus bonus : kinds) {
    const float sum = gear.SumBonus(bonus);
    // A sum of 0.4 is measured against 1. With mostShown at 3, a sum of 1.5 fills half the bar.
    AddSkillLine(lines, engine::NameOf(bonus), sum, sum > 1 ? mostShown : 1);
  }
  return lines;
}

}  // namespace corvantis
