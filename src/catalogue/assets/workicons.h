#pragma once
#include <string>

#include "content/stage/onsiteitemtype.h"
#include "core/graphics/symbol.h"

namespace corvantis {

class StringToSprite;

Symbol GetWorkIcon(WorkType type);
// The picture that the work names, if there is one; else the icon of its type.
Symbol GetWorkTooltipSprite(WorkType type, const std::string& iconId, const StringToSprite& pictures);

}  // namespace corvantis
