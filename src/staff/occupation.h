#pragma once
#include <string_view>
#include <vector>

#include "content/people/hattype.h"
#include "content/stage/memberssettings.h"
#include "model/catalogue/objecttype.h"
#include "staff/membertype.h"

namespace corvantis {

class TeamMember;

// What all members of one kind have in common.
struct Occupation {
  MemberType memberType;
  MemberType countsAs;  // a sergeant is a policeman too
  std::string_view name;
  ObjectType service;
  std::string_view defaultGear;
  HatType hat;
  WorkTable work;
  float TeamMember::*skill = nullptr;          // none: not a person
  std::vector<OnsiteItemType> skilledAt = {};  // where the skill counts
};

const Occupation& OccupationOf(MemberType type);

}  // namespace corvantis
