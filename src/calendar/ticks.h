#pragma once
#include <cstdint>

#include "engine/base/clock.h"

namespace corvantis {

// Dates as saves keep them: steps of 100 ns since the year 1, in local time.
int64_t ToTicks(engine::DateTime time);
engine::DateTime FromTicks(int64_t ticks);

}  // namespace corvantis
