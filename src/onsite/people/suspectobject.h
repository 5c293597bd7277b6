#pragma once
#include "onsite/items/onsiteitemobject.h"
#include "onsite/people/ifightable.h"

namespace corvantis {

class IncidentSuspect;

// A suspect, who may fight, give up, and be fined, reprimanded or arrested.
class SuspectObject final : public OnsiteItemObject, public IFightable {
 public:
  SuspectObject(OnsiteScene& stage, std::shared_ptr<IncidentSuspect> data);

  IncidentSuspect& suspect;
  float workLeft = 0;  // of the handcuffing, ticket or reprimand
  bool immortal = false;

  LogicObject& Body() override { return *this; }
  const std::shared_ptr<PersonDetails>& Details() const override;
  bool IsTeamMember() const override { return false; }
  std::string_view Faction() const override { return faction_; }
  std::string Weapon(bool useHeavyWeapon) const override;
  float HitChance(const EquipmentType&) const override { return hitChance_; }
  float HitPoints() const override;
  bool CanBeHit() const override { return IsWorkable(); }
  void TakeDamage(float damage, DamageType type, IFightable* attacker = nullptr) override;
  void Stun(float amount) override;

  bool IsFighting() const { return OnsiteType() == OnsiteItemType::SUSPECT_FIGHTING; }
  // Fights, against anyone where no target is given, or gives up.
  void CalculateFightChance(IFightable* target = nullptr);
  // Calms down, and decides anew once there is someone to attack.
  void WaitForTarget();
  // Attacks whoever comes next, also if he decides against it.
  void AttackNext();
  // He is in handcuffs.
  void Arrested();
  bool CanRunAway() const;
  // When he appears: lets him go if there is nothing against him.
  void CheckCitizen();
  void PayBill();
  void Advance(float gameSeconds) override;

 private:
  void Created() override;
  void Resolved() override;
  bool CanWalk() const override;
  void WalkTo(engine::Vector3 goal) override;
  void StartFight(IFightable* target);
  void GiveUp();
  void Report(const char* line) const;
  void BecomeInjured(float hpChange);
  void NewInjured(IFightable* attacker, DamageType type, float hpChange);
  void WoundedBy(TeamMemberObject& member);

  const std::string faction_;
  const float hitChance_;
  bool wasChecked_ = false, injured_ = false, wasPacifiedAttempt_ = false, wasFighting_ = false;
};

}  // namespace corvantis
