/*
 * Keeps one fixed table of what sets the kinds of members apart and looks a kind up in it by its
 * memberType. The table is built on the first call and doesn't change after that, so the returned
 * reference stays valid and callers may hold on to it.
 */
#include "staff/occupation.h"

#include <algorithm>

#include "staff/teammember.h"

namespace corvantis {

const Occupation& OccupationOf(MemberType type) {
  using enum MemberType;
  // A rank names its base kind second, so DOCTOR counts as MEDIC. DOG and ROBOT leave out the last
  // value and get a null skill, to be checked before use.
  static const std::vector<Occupation> occupations = {
      {POLICEMAN, POLICEMAN, "POLICEMAN", ObjectType::POLICE, "ge_basic", HatType::POLICE, &OnsiteKind::police,
       &TeamMember::accuracy},
      {POLICE_SERGEANT, POLICEMAN, "POLICE SERGEANT", ObjectType::POLICE, "ge_basic", HatType::POLICE_SERGEANT,
       &OnsiteKind::police, &TeamMember::accuracy},
      {ARMY, ARMY, "SOLDIER", ObjectType::ARMY, "ge_army", HatType::ARMY, &OnsiteKind::police, &TeamMember::accuracy},
      {MEDIC, MEDIC, "MEDIC", ObjectType::MEDICAL, "ge_paramedic", HatType::MEDIC, &OnsiteKind::medical,
       &TeamMember::firstAid},
      {DOCTOR, MEDIC, "DOCTOR", ObjectType::MEDICAL, "ge_paramedic", HatType::MEDIC_DOCTOR, &OnsiteKind::doctor,
       &TeamMember::firstAid},
      {FIREMAN, FIREMAN, "FIREMAN", ObjectType::FIRE, "ge_fire", HatType::FIRE, &OnsiteKind::fire,
       &TeamMember::technicalSkill},
      {FIRE_SERGEANT, FIREMAN, "FIRE SERGEANT", ObjectType::FIRE, "ge_fire", HatType::FIRE_SERGEANT, &OnsiteKind::fire,
       &TeamMember::technicalSkill},
      {DOG, DOG, "POLICE DOG", ObjectType::POLICE, "ge_dog", HatType::NONE, &OnsiteKind::dog},
      {ROBOT, ROBOT, "ROBOT", ObjectType::POLICE, "ge_robot", HatType::NONE, &OnsiteKind::robot},
  };
  const auto found = std::ranges::find(occupations, type, &Occupation::memberType);
  // A kind without a row gets the first one, so POLICEMAN has to stay on top.
  return found != occupations.end() ? *found : occupations.front();
}

}  // namespace corvantis
