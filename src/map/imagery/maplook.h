// The colours of the map, and how wide and from what scale on its features are drawn.
#pragma once
#include "engine/base/math.h"
#include "map/data/tiledrawing.h"

namespace corvantis::MapLook {

inline constexpr engine::Color LAND = engine::Color::Hex(0x12191E);  // cameras clear to it: tiles don't paint it

}  // namespace corvantis::MapLook
