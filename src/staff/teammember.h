// A person, dog or robot of the player's staff. The classes to make are in occupations.h.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "catalogue/membertype.h"
#include "catalogue/personresource.h"
#include "content/stage/onsiteitemtype.h"

namespace corvantis {

class GearInstance;
class GearType;
class Squad;
class VehicleType;
struct Occupation;

class TeamMember : public PersonResource, public std::enable_shared_from_this<TeamMember> {
 public:
  static constexpr const char* typeName = "TeamMember";
  static void Describe(engine::Members<TeamMember>& members);

  const Occupation& GetOccupation() const { return *occupation_; }
  void InitNew(PersonDetails::Builder builder) override;
  std::string OccupationName() const override;
  bool HasSkills() const override { return isHuman; }

  // Takes the last seat; null sends it to the reserve.
  void AssignSquad(const std::shared_ptr<Squad>& squad);
  // Takes the other's seat and sends the other to the reserve.
  void ReplaceMember(TeamMember& other);

  // Weapon, hat and price follow the gear. Null takes it off.
  void AssignGear(std::shared_ptr<GearInstance> gear);
  const GearType* WornGearType() const;

  int GetPersonPrice() const override;
  int GetPriceWithoutGear() const override;
  int GetSalary() const override;
  // What it would earn with these values, unrounded.
  float GetSalaryOfTeamMember(float skills, float drive, float rank) const;

  float GetBasePriority(OnsiteItemType item) const;
  float GetBaseEfficiency(OnsiteItemType item) const;
  float GetSkillValue(OnsiteItemType item) const;
  // Work done in a game second: with its own gear and its squad's vehicle, or with these, which may be null.
  float GetWorkReduction(OnsiteItemType item) const;
  float GetWorkReduction(OnsiteItemType item, const GearType* gear, const VehicleType* vehicle) const;

  float GetDrivingSkill() const override { return drivingSkill; }
  float GetAccuracySkill() const override { return accuracy; }
  float GetSuspectSkill() const override { return GetWorkReduction(OnsiteItemType::SUSPECT); }
  float GetInjuredSkill() const override { return GetWorkReduction(OnsiteItemType::INJURED); }
  float GetDyingSkill() const override { return GetWorkReduction(OnsiteItemType::DYING); }
  float GetFireSkill() const override { return GetWorkReduction(OnsiteItemType::FIRE); }
  float GetTechSkill() const override { return GetWorkReduction(OnsiteItemType::TECH); }
  float GetSearchSkill() const override { return GetWorkReduction(OnsiteItemType::SEARCH); }
  float GetBombSkill() const override { return GetWorkReduction(OnsiteItemType::BOMB); }

  int Rank() const { return appearance ? appearance->rank : 0; }
  // May promote it, which the current level hears of.
  void AddExperience(float value);

  int GetDaysToHeal() const;
  void SetAsHealed();

  static constexpr float FULL_HEALTH = 100;

  float teamMemberSalaryModifier = 0;
  std::shared_ptr<GearInstance> equippedGear;
  float hp = 0;
  std::string weapon;  // the equipment type of its ranged weapon, if any
  float weaponPower = 0;
  float firstAid = 0, accuracy = 0, technicalSkill = 0;  // up to 1
  float drivingSkill = 0;                                // 0: can't drive
  bool canBeAlone, canUseGear, isHuman;
  bool injured = false;
  uint8_t injuredOnDutyNumber = 0;  // its low bits
  std::weak_ptr<Squad> assignedSquad;
  int daysAtHospital = 0;
  int daysAtReserve = 0;
  std::shared_ptr<GearInstance> defaultGearInstance;

 protected:
  // Draws the occupation's skill.
  explicit TeamMember(MemberType kind);

 private:
  void AssignDefaultGear();
  void TakeWeaponFromGear();
  void FindSuitableHat(const GearType& gear);

  const Occupation* occupation_;
};

}  // namespace corvantis
