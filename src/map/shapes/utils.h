#pragma once
#include <span>

#include "engine/base/math.h"

namespace corvantis::Utils {

// The mean of the points, at the height of the lowest.
engine::Vector3 GetCenter(std::span<const engine::Vector3> points);
// The rectangle around their x and y.
engine::Rect GetAABB(std::span<const engine::Vector3> points);

}  // namespace corvantis::Utils
