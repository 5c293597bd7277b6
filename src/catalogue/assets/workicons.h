#pragma once
#include <string>

#include "content/stage/onsiteitemtype.h"
#include "core/graphics/symbol.h"

namespace corvantis {

class StringToSprite;

// Where the pictures stand that content and mods name for a work.
inline constexpr const char* WORK_PICTURES_FOLDER = "Graphics/Icons/Works/";

Symbol GetWorkIcon(WorkType type);
// The picture that the work names, if there is one; else the icon of its type.
Symbol GetWorkTooltipSprite(WorkType type, const std::string& iconId, const StringToSprite& pictures);

}  // namespace corvantis
