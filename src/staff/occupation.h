#pragma once
#include <string_view>

#include "catalogue/membertype.h"
#include "catalogue/objecttype.h"
#include "content/people/hattype.h"
#include "content/stage/onsitekind.h"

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
  BaseWork OnsiteKind::*work;
  float TeamMember::*skill = nullptr;  // none: not a person

  const BaseWork& WorkOn(OnsiteItemType item) const { return OnsiteKind::Of(item).*work; }
};

const Occupation& OccupationOf(MemberType type);

}  // namespace corvantis
