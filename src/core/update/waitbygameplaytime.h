#pragma once
#include "engine/base/routine.h"

namespace corvantis {

// Waits so many game seconds, at least one frame. It stands still while the game is paused and ends early with the
// duty.
engine::Routine WaitByGameplayTime(float time);

}  // namespace corvantis
