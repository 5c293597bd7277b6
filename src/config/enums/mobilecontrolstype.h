/*
 * Two control schemes; a value-initialised variable holds Modern, which is 0.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class MobileControlsType { Modern, Classic };
ENUMERATORS(MobileControlsType, Modern, Classic)

}  // namespace corvantis
