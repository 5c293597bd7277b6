#pragma once

namespace corvantis {

// Smooth noise between 0 and 1 with features about 1 wide; the same at the same place in every run.
float PerlinNoise(float x, float y);

}  // namespace corvantis
