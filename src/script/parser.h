#pragma once
#include <string_view>

#include "script/expr.h"

namespace corvantis {

// Texts only read: they can neither assign nor put anything off.
enum class ScriptUse { ACTING, READING };

// Throws ScriptError at the first thing that doesn't fit.
Expr ParseScript(std::string_view text, ScriptUse use = ScriptUse::ACTING);

}  // namespace corvantis
