#pragma once
#include "engine/base/clock.h"

namespace corvantis {

// Whether it isn't dark there, by the clocks of the place; to the half hour, as time zones and summer time go.
bool IsLight(engine::DateTime time, float latitude);

}  // namespace corvantis
