#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// CIVIL is an everyday hat chosen by name, or none; the others belong to uniforms.
enum class HatType {
  NONE,
  MEDIC,
  POLICE,
  POLICE_SERGEANT,
  FIRE,
  HEAVY_FIRE,
  FIRE_SERGEANT,
  ARMY,
  MEDIC_DOCTOR,
  CIVIL,
  DISPATCHER,
  SWAT,
  RIOT,
  BOMB,
  RADIOACTIVE
};
ENUMERATORS(HatType, NONE, MEDIC, POLICE, POLICE_SERGEANT, FIRE, HEAVY_FIRE, FIRE_SERGEANT, ARMY, MEDIC_DOCTOR, CIVIL,
            DISPATCHER, SWAT, RIOT, BOMB, RADIOACTIVE)

constexpr bool IsTeamMemberHat(HatType type) { return type != HatType::NONE && type != HatType::CIVIL; }

}  // namespace corvantis
