#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

// The telephones in the middle of their circles, on the screen.
std::vector<engine::Rect> MarksOfSearchedCallers();

}  // namespace corvantis
