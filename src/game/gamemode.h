/*
 * Tells a duty from the management around it; a game starts as UNSET.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class GameMode { UNSET, MANAGEMENT, DUTY };
ENUMERATORS(GameMode, UNSET, MANAGEMENT, DUTY)

}  // namespace corvantis
