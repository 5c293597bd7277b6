// The kinds of team members. Saves name them by their classes.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "incidents/people/hattype.h"
#include "onsite/memberssettings.h"
#include "units/staff/membertype.h"
#include "units/staff/teammember.h"

namespace corvantis {

// All that sets the kinds apart.
struct Occupation {
  MemberType memberType;
  std::string_view name;
  ObjectType service;
  std::string_view defaultGear;
  HatType hat;
  WorkTable work;
  float TeamMember::*skill = nullptr;
  std::vector<OnsiteItemType> skilledAt = {};  // where the skill counts
};
const Occupation& OccupationOf(MemberType type);

// A brand-new one: with a face, a rank and its default gear.
std::shared_ptr<TeamMember> NewTeamMember(MemberType type);

inline constexpr const char* OCCUPATION_CLASSES[] = {  // by MemberType
    "Policeman", "Fireman", "Medic", "PoliceSergeant", "FireSergeant", "Doctor", "Dog", "DefuseRobot", "Soldier"};

template <MemberType KIND>
class MemberOfKind final : public TeamMember {
 public:
  static constexpr const char* typeName = OCCUPATION_CLASSES[static_cast<int>(KIND)];
  static void Describe(engine::Members<MemberOfKind>& members);

  MemberOfKind() : TeamMember(OccupationOf(KIND)) {}
};

using Policeman = MemberOfKind<MemberType::POLICEMAN>;
using PoliceSergeant = MemberOfKind<MemberType::POLICE_SERGEANT>;
using Medic = MemberOfKind<MemberType::MEDIC>;
using Doctor = MemberOfKind<MemberType::DOCTOR>;
using Fireman = MemberOfKind<MemberType::FIREMAN>;
using FireSergeant = MemberOfKind<MemberType::FIRE_SERGEANT>;
using Soldier = MemberOfKind<MemberType::ARMY>;
using Dog = MemberOfKind<MemberType::DOG>;
using DefuseRobot = MemberOfKind<MemberType::ROBOT>;

}  // namespace corvantis
