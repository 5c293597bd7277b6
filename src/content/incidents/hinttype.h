#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// What the player is told to expect at a scene.
enum class HintType {
  ARMED,
  ARREST,
  BIG_FIRE,
  BIG_TECH,
  BOMB,
  CHASE,
  DEAD,
  DOCTOR,
  FIRE,
  FIRE_UNIT,
  LADDER,
  MEDIC,
  POLICE,
  ROAD_BLOCK,
  SEARCH,
  TECH,
  URGENT,
  SNOW_TECH
};
ENUMERATORS(HintType, ARMED, ARREST, BIG_FIRE, BIG_TECH, BOMB, CHASE, DEAD, DOCTOR, FIRE, FIRE_UNIT, LADDER, MEDIC,
            POLICE, ROAD_BLOCK, SEARCH, TECH, URGENT, SNOW_TECH)

}  // namespace corvantis
