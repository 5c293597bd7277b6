// The icons and colours of units and their members. Colours are names in the style table, which also has those of a
// unit's bars and routes.
#pragma once
#include <string_view>

#include "catalogue/assets/unitstatustype.h"
#include "catalogue/membertype.h"
#include "catalogue/objecttype.h"
#include "core/graphics/symbol.h"

namespace corvantis {

// Magenta for what is no service, so that the mistake shows.
std::string_view GetServiceColor(ObjectType service);
// The icon on the colour of its background; no icon for an unknown status.
Symbol GetIconForStatus(UnitStatusType status);
Symbol GetSpriteForTeamMember(MemberType member);
// Of the places for patients or suspects.
Symbol GetTransportIcon(ObjectType service);
// Over a unit that can't move.
Symbol GetDisabledIcon(bool byWeather);

}  // namespace corvantis
