#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class EquipmentType;
class IFightable;

// The shots and blows that are under way on a stage. They fly in real time and do their harm when they arrive.
class Bullets {
 public:
  static constexpr float BULLET_TRAVEL_TIME = 0.3f;

  struct Bullet {
    IFightable* attacker;
    IFightable* target;  // null: it misses
    const EquipmentType* weapon;
    engine::Vector3 start, end;
    float elapsed = 0;

    engine::Vector3 Position() const { return engine::Lerp(start, end, elapsed / BULLET_TRAVEL_TIME); }
  };

  void Fire(IFightable& attacker, IFightable& target, const EquipmentType& weapon, bool hit);
  void Cancel(const IFightable& attacker);
  void Update(float seconds);
  const std::vector<Bullet>& InFlight() const { return flying_; }

 private:
  std::vector<Bullet> flying_;
};

}  // namespace corvantis
