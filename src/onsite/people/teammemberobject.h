#pragma once
#include <optional>
#include <vector>

#include "onsite/people/ifightable.h"
#include "onsite/people/onsitestatustype.h"
#include "onsite/stage/logicobject.h"

namespace corvantis {

class OnsiteItemObject;
class SquadObject;
class TeamMember;
enum class EquipmentBonus;

// A member of a squad who has got out of the vehicle. Whenever he has no task he looks for work.
class TeamMemberObject final : public LogicObject, public IFightable {
 public:
  TeamMemberObject(SquadObject& squad, std::shared_ptr<TeamMember> member);

  const std::shared_ptr<TeamMember> member;
  SquadObject& squadObject;
  OnsiteStatusType status = OnsiteStatusType::THINKING;
  std::optional<engine::Vector3> walkingTo;
  int killCountStats = 0;  // suspects whom he has wounded here

  bool Active() const override { return outside_; }
  void GetOut(engine::Vector3 seat, engine::Vector3 exit);
  void StopWorking();
  // Drops what he is doing.
  void FindWork();
  // From where he is; empty unless he walks.
  std::vector<engine::Vector3> WayAhead() const;
  // For his tasks.
  engine::Routine WalkTo(engine::Vector3 goal, OnsiteStatusType doing);

  OnsiteItemObject* WorkingOn() const { return workingOn_; }
  // Null: on nothing.
  void SetWorkingOn(OnsiteItemObject* item);
  // Each game second.
  float WorkRate(const OnsiteItemObject& item) const;

  LogicObject& Body() override { return *this; }
  const std::shared_ptr<PersonDetails>& Details() const override;
  bool IsTeamMember() const override { return true; }
  std::string Weapon(bool useHeavyWeapon) const override;
  float HitChance(const EquipmentType& weapon) const override;
  float GetFireRateBonus() const override;
  float HitPoints() const override;
  bool CanBeHit() const override { return outside_; }
  void TakeDamage(float damage, DamageType type, IFightable* attacker = nullptr) override;

 private:
  void Created() override;
  float ReduceDamageBaseOnArmor(float damage, DamageType type) const;
  void ReportInjury(DamageType type);
  void BecomeInjured(float hpChange);

  OnsiteItemObject* workingOn_ = nullptr;
  bool outside_ = false;
};

}  // namespace corvantis
