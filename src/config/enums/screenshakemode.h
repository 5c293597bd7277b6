/*
 * Four shake modes; CONSTANT is 0 and so the value-initialised one.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class ScreenShakeMode { CONSTANT, EASE_OUT, EASE_IN, EASE_IN_OUT };
ENUMERATORS(ScreenShakeMode, CONSTANT, EASE_OUT, EASE_IN, EASE_IN_OUT)

}  // namespace corvantis
