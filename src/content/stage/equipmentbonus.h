#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// What a piece of equipment helps with or protects from.
enum class EquipmentBonus {
  NONE,
  CRIMINAL,
  HANDCUFFS,
  STUN,
  INJURED,
  INJURED_HEAVY,
  BOMB,
  FIRE,
  TECH,
  SEARCH,
  ARMOR,        // the chance that a hit does no damage
  ARMOR_LIGHT,  // taken off the damage of a hit
  ARMOR_BOMB,   // this and the next two: the share of such damage that is kept off
  ARMOR_FIRE,
  ARMOR_CHEM,
  DYING,
  RELOAD_RATE
};
ENUMERATORS(EquipmentBonus, NONE, CRIMINAL, HANDCUFFS, STUN, INJURED, INJURED_HEAVY, BOMB, FIRE, TECH, SEARCH, ARMOR,
            ARMOR_LIGHT, ARMOR_BOMB, ARMOR_FIRE, ARMOR_CHEM, DYING, RELOAD_RATE)

}  // namespace corvantis
