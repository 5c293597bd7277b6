#pragma once

namespace engine {

// From 0 to 1 as the fraction is, but slowly at both ends.
constexpr float SmoothStep(float fraction) { return fraction * fraction * (3 - 2 * fraction); }

}  // namespace engine
