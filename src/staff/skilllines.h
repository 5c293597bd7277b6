// What cards, panes and tooltips say of members, vehicles and kits, as lines for a SkillList.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "catalogue/skill.h"

namespace corvantis {

class GearType;
class TeamMember;
class VehicleType;
enum class OnsiteItemType;

namespace TeamMemberSkillTooltip {

inline constexpr float EFFICIENCY_MAX_VALUE = 4;

// Driving, the skill of its service and how well it does each kind of work; of a dog or robot only the work that it
// can do. Without a function that is its work with its own gear and vehicle.
std::vector<Skill> GetSkills(const TeamMember& member, std::function<float(OnsiteItemType)> efficiency = {});
// By its occupation alone.
std::vector<Skill> GetBaseSkills(const TeamMember& member);
// Shooting, medicine or technology; 0 for other services.
Skill PrimarySkill(const TeamMember& member);

}  // namespace TeamMemberSkillTooltip

// Of 0 to 1, in per cent.
Skill ShareLine(std::string name, float share);

// Speed, places, water, armour and bonuses, as far as it has them.
std::vector<Skill> GetVehicleSkills(const VehicleType& vehicle);
// The figures of its weapons, for police and army; then the bonuses of its pieces, summed. Those above 1 are measured
// against `mostShown`, and cut off there.
std::vector<Skill> GetGearSkills(const GearType& gear, float mostShown = 1);

}  // namespace corvantis
