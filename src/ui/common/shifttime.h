// The duty's time as the player sees it: twelve hours, however long it takes to play.
#pragma once
#include <chrono>

#include "engine/base/clock.h"

namespace corvantis::ShiftTime {

inline constexpr int HOURS = 12;

// 0 between duties and in one that has no end; above 1 in overtime.
float Part();
engine::DateTime Start();
engine::DateTime Now();
std::chrono::minutes Left();

}  // namespace corvantis::ShiftTime
