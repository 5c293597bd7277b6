#pragma once
#include "engine/base/math.h"

namespace corvantis {

// The telephone in the middle of a searched caller's circle lies there.
bool IsOnSearchedCaller(engine::Vector2 screen);

}  // namespace corvantis
