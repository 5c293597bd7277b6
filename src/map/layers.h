// What lies upon what in the world.
#pragma once
#include <cstdint>

namespace corvantis {

// Sorting layers of views. Everything on the usual one, 0, lies above these.
inline constexpr int16_t GROUND_SORTING_LAYER = -100;
inline constexpr int16_t TRAFFIC_SORTING_LAYER = -50;
inline constexpr int16_t DISTRICTS_SORTING_LAYER = -20;
inline constexpr int16_t STREET_NAMES_SORTING_LAYER = -15;  // borders follow streets and would strike through them
inline constexpr int16_t UNKNOWN_SORTING_LAYER = -12;       // where the map's data end, districts fade with it
inline constexpr int16_t GRIDS_SORTING_LAYER = -10;

// Those of the maps behind the main menu and in the districts view, which have cameras of their own.
inline constexpr int BACKDROP_LAYER = 20, VIEWPORT_LAYER = 21;

}  // namespace corvantis
