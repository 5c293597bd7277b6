#pragma once
#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace corvantis {

class OnsiteItemObject;
class SquadObject;
class TeamMemberObject;

TooltipContent DisplayInfo(const OnsiteItemObject& item);
// `outside` is null for one in the vehicle.
TooltipContent DisplayInfo(const TeamMember& member, const TeamMemberObject* outside);
TooltipContent DisplayInfo(const SquadObject& vehicle);

}  // namespace corvantis
