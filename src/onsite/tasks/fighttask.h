#pragma once
#include <memory>
#include <string>

#include "core/update/gameevent.h"
#include "units/tasks/itask.h"

namespace corvantis {

class EquipmentType;
class IFightable;
class OnsiteScene;
class Scene;
class SuspectObject;

// One side of a fight: closes in on the target and shoots or strikes at it for as long as it can be hit.
class FightTask : public ITask {
 public:
  static constexpr const char* BARE_FISTS = "e_fist";
  // Several suspects have opened fire on the police.
  static inline GameEvent<Scene&> OnShootoutStarted{"OnShootoutStarted"};

  FightTask(IFightable& attacker, IFightable& target);
  engine::Routine Execute() override;
  void TaskEnded() override { Abort(); }
  void Abort() override;

 protected:
  IFightable& attacker_;
  IFightable& target_;
  OnsiteScene& stage_;
  std::shared_ptr<EquipmentType> weapon_;

 private:
  void SetWeapon(const std::string& id);
  void CheckWeaponChange();
  bool IsInRange() const;
  engine::Routine Approach();
  float TimeBetweenShots() const;
  void InformUnit(bool fighting) const;

  bool weaponChanged_ = false;
};

// A suspect's attack makes the other suspects think again. When his target is gone he waits for the next.
class SuspectFightTask final : public FightTask {
 public:
  SuspectFightTask(SuspectObject& attacker, IFightable& target);
  engine::Routine Execute() override;

 private:
  void NotifyAttack();

  SuspectObject& suspect_;
};

}  // namespace corvantis
