#pragma once
#include "engine/base/clock.h"

namespace corvantis::LevelDataHelper {

// Of the coming or running duty.
engine::DateTime DutyStartTime();
int DutyMonth();  // 1 to 12

}  // namespace corvantis::LevelDataHelper
