#include "staff/occupation.h"

#include <algorithm>

#include "staff/teammember.h"

namespace corvantis {

const Occupation& OccupationOf(MemberType type) {
  using enum MemberType;
  using Item = OnsiteItemType;
  using Items = std::vector<Item>;
  static const Items fights{Item::SUSPECT_FIGHTING}, fires{Item::FIRE, Item::TECH};
  static const Items wounds{Item::INJURED, Item::INJURED_HEAVY, Item::INJURED_UNSTABLE, Item::WORK_MEDICAL};
  static const Items allWounds{Item::INJURED, Item::INJURED_HEAVY, Item::INJURED_UNSTABLE, Item::WORK_MEDICAL,
                               Item::DYING};
  static const std::vector<Occupation> occupations = {
      {POLICEMAN, POLICEMAN, "POLICEMAN", ObjectType::POLICE, "ge_basic", HatType::POLICE, WorkTable::POLICE,
       &TeamMember::accuracy, fights},
      {POLICE_SERGEANT, POLICEMAN, "POLICE SERGEANT", ObjectType::POLICE, "ge_basic", HatType::POLICE_SERGEANT,
       WorkTable::POLICE, &TeamMember::accuracy, fights},
      {ARMY, ARMY, "SOLDIER", ObjectType::ARMY, "ge_army", HatType::ARMY, WorkTable::POLICE, &TeamMember::accuracy,
       fights},
      {MEDIC, MEDIC, "MEDIC", ObjectType::MEDICAL, "ge_paramedic", HatType::MEDIC, WorkTable::MEDICAL,
       &TeamMember::firstAid, wounds},
      {DOCTOR, MEDIC, "DOCTOR", ObjectType::MEDICAL, "ge_paramedic", HatType::MEDIC_DOCTOR, WorkTable::DOCTOR,
       &TeamMember::firstAid, allWounds},
      {FIREMAN, FIREMAN, "FIREMAN", ObjectType::FIRE, "ge_fire", HatType::FIRE, WorkTable::FIRE,
       &TeamMember::technicalSkill, fires},
      {FIRE_SERGEANT, FIREMAN, "FIRE SERGEANT", ObjectType::FIRE, "ge_fire", HatType::FIRE_SERGEANT, WorkTable::FIRE,
       &TeamMember::technicalSkill, fires},
      {DOG, DOG, "POLICE DOG", ObjectType::POLICE, "ge_dog", HatType::NONE, WorkTable::DOG},
      {ROBOT, ROBOT, "ROBOT", ObjectType::POLICE, "ge_robot", HatType::NONE, WorkTable::ROBOT},
  };
  const auto found = std::ranges::find(occupations, type, &Occupation::memberType);
  return found != occupations.end() ? *found : occupations.front();
}

}  // namespace corvantis
