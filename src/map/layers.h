// What lies upon what in the world.
#pragma once
#include <cstdint>

namespace corvantis {

// Sorting layers of views; the ground has the street names on it. Everything on the usual one, 0, lies above these.
inline constexpr int16_t GROUND_SORTING_LAYER = -100;
inline constexpr int16_t TRAFFIC_SORTING_LAYER = -50;
inline constexpr int16_t DISTRICTS_SORTING_LAYER = -20;

// The layer of the objects that label something on the map, such as units.
inline constexpr int TAG_LAYER = 8;

}  // namespace corvantis
