#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// How a scene ended.
enum class SolveType { TIMEOUT, IGNORED, NO_REACTION, SOLVED, IN_PROGRESS, BURNED, MERGED };
ENUMERATORS(SolveType, TIMEOUT, IGNORED, NO_REACTION, SOLVED, IN_PROGRESS, BURNED, MERGED)

}  // namespace corvantis
