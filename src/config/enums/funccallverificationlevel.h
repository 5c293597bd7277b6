#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// What happens when a content script calls a function that isn't offered to it.
enum class FuncCallVerificationLevel { NONE, WARN, ERROR, THROW };
ENUMERATORS(FuncCallVerificationLevel, NONE, WARN, ERROR, THROW)

}  // namespace corvantis
