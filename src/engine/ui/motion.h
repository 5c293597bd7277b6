// Movements of the interface, as long as the style table has them.
#pragma once
#include <functional>
#include <string>

#include "engine/base/routine.h"

namespace engine {

// Calls `show` each frame, with 0 to 1: quick at first, slower towards the end.
Routine Animate(std::string motion, std::function<void(float)> show);

}  // namespace engine
