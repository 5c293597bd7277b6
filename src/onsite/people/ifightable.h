#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/event.h"

namespace corvantis {

class EquipmentType;
class IncidentInjured;
class LogicObject;
class PersonDetails;

enum class DamageType { FIGHT, FIRE, EXPLOSION, CHEM, DEBUG_PUNISHMENT };

// A member or a suspect, as a fight sees them.
class IFightable {
 public:
  virtual ~IFightable() = default;

  virtual LogicObject& Body() = 0;
  virtual const std::shared_ptr<PersonDetails>& Details() const = 0;
  virtual bool IsTeamMember() const = 0;
  virtual std::string_view Faction() const { return {}; }
  // An equipment type, if any.
  virtual std::string Weapon(bool useHeavyWeapon) const = 0;
  virtual float HitChance(const EquipmentType& weapon) const = 0;
  virtual float GetFireRateBonus() const { return 0; }
  virtual float HitPoints() const = 0;
  virtual bool CanBeHit() const = 0;

  virtual void TakeDamage(float damage, DamageType type, IFightable* attacker = nullptr) = 0;
  virtual void Stun(float) {}
  engine::Event<> DamageTaken;

 protected:
  // The harder a hit, the likelier it wounds at once; such a wound bleeds.
  static bool WoundsByChance(float damage);
  static float DrawBleeding();
  // The injured person that takes this one's place, yet to be put on the stage.
  std::shared_ptr<IncidentInjured> AsInjured(const std::string& id, float hpChange) const;
  // A crew reports it.
  void PutOnStage(std::shared_ptr<IncidentInjured> injured);
};

}  // namespace corvantis
