// What the stage and the lists beside it show and say of members and items.
#pragma once
#include <string>

#include "core/graphics/symbol.h"
#include "engine/ui/graphics/shape.h"

namespace corvantis {

class OnsiteItemObject;
class SquadObject;
class TeamMemberObject;

struct ItemLook {
  Symbol symbol;  // for a person: the badge, if any, and the colour of the ring
  engine::ShapeKind shape = engine::ShapeKind::CIRCLE;
  float health = 1;
  std::string name;
  std::string state;  // what a person is; empty for a work

  static ItemLook Of(const OnsiteItemObject& item);
};

// Nothing is to be done about them, but they aren't faded like those who have been dealt with.
bool IsBystander(const OnsiteItemObject& item);

struct ActivityLook {
  std::string icon, text;

  static ActivityLook Of(const TeamMemberObject& member);
};

// "46%", or the size of a fire; empty where nothing has a bar.
std::string ProgressText(const OnsiteItemObject& item);
// What is being done to a person, or the name of a work.
std::string WorkTitle(const OnsiteItemObject& item);
// Empty for the unarmed.
std::string WeaponPicture(const OnsiteItemObject& item);
// Empty unless it is blocked.
std::string BlockerText(const OnsiteItemObject& item);
// Empty unless a member dares not get out.
std::string ThreatText(const SquadObject& squad);
std::string SquadStateText(const SquadObject& squad);

}  // namespace corvantis
