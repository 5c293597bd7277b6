#pragma once
#include <string_view>

#include "script/expr.h"

namespace corvantis {

// Throws ScriptError at the first thing that doesn't fit.
Expr ParseScript(std::string_view text);

}  // namespace corvantis
