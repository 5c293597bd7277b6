#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// What a unit is shown to be doing.
enum class UnitStatusType {
  IDLE,
  CHASING,
  GOING,
  GOING_TO_INCIDENT,
  GOING_TO_BASE,
  SOLVING_INCIDENT,
  INACTIVE,
  IMMOBILIZED,
  FIGHTING,
  PATROLLING,
  DEAD,
  DEPLOYED
};
ENUMERATORS(UnitStatusType, IDLE, CHASING, GOING, GOING_TO_INCIDENT, GOING_TO_BASE, SOLVING_INCIDENT, INACTIVE,
            IMMOBILIZED, FIGHTING, PATROLLING, DEAD, DEPLOYED)

}  // namespace corvantis
