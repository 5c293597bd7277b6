#include "onsite/stage/bullets.h"

#include <algorithm>

#include "catalogue/gear/equipmenttype.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "engine/base/chance.h"
#include "onsite/onsitelogic.h"
#include "onsite/people/ifightable.h"
#include "onsite/stage/logicobject.h"

namespace corvantis {
namespace {

constexpr float MISS_SPREAD = 2;
constexpr float HARMLESS_DAMAGE = 0.01f;

// Gangs that shoot at each other are still at it when the police arrive.
float DamageOf(const Bullets::Bullet& bullet) {
  const std::string_view faction = bullet.target->Faction();
  const bool atGang = !faction.empty() && faction != OnsiteLogic::DEFAULT_FACTION;
  if (!bullet.attacker->IsTeamMember() && (atGang || Config::instance().devConfig.game->fightHandicap))
    return HARMLESS_DAMAGE;
  return static_cast<float>(bullet.weapon->damage);
}

void Strike(const Bullets::Bullet& bullet) {
  if (!bullet.target || !bullet.target->CanBeHit()) return;
  bullet.target->TakeDamage(DamageOf(bullet), DamageType::FIGHT, bullet.attacker);
  const auto& bonuses = bullet.weapon->bonuses;
  if (const auto stun = bonuses.find(EquipmentBonus::STUN); stun != bonuses.end()) bullet.target->Stun(stun->second);
}

}  // namespace

void Bullets::Fire(IFightable& attacker, IFightable& target, const EquipmentType& weapon, bool hit) {
  engine::Vector3 end = target.Body().Position();
  if (!hit) {
    end.x += engine::RandomRange(-MISS_SPREAD, MISS_SPREAD);
    end.z += engine::RandomRange(-MISS_SPREAD, MISS_SPREAD);
  }
  flying_.push_back({&attacker, hit ? &target : nullptr, &weapon, attacker.Body().Position(), end});
}

void Bullets::Cancel(const IFightable& attacker) {
  std::erase_if(flying_, [&](const Bullet& bullet) { return bullet.attacker == &attacker; });
}

// The oldest is the first. Each hit may end fights, and with them other flights.
void Bullets::Update(float seconds) {
  for (Bullet& bullet : flying_) bullet.elapsed += seconds;
  while (!flying_.empty() && flying_.front().elapsed > BULLET_TRAVEL_TIME) {
    const Bullet arrived = flying_.front();
    flying_.erase(flying_.begin());
    Strike(arrived);
  }
}

}  // namespace corvantis
