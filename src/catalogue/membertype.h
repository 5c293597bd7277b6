/*
 * Defines the kinds of member, listed a second time in ENUMERATORS; a new one goes into both
 * lists.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class MemberType { POLICEMAN, FIREMAN, MEDIC, POLICE_SERGEANT, FIRE_SERGEANT, DOCTOR, DOG, ROBOT, ARMY };
ENUMERATORS(MemberType, POLICEMAN, FIREMAN, MEDIC, POLICE_SERGEANT, FIRE_SERGEANT, DOCTOR, DOG, ROBOT, ARMY)

}  // namespace corvantis
