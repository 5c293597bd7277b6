/*
 * Defines thirteen overlay modes, from NONE at 0 to LIT_JAMS at 12.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// How the traffic overlay shows jams.
enum class WayCongestionDisplayMode {
  NONE,
  REVEAL,
  WORLD_BOUNDARY,
  CELL_BOUNDARY,
  WAVES,
  WAVES_LIT,
  LIGHTS,
  LIGHTS_MAX,
  DEBUG,
  TEXTURE,
  ROAD_CLASS,
  BACKBONE_ADJACENT,
  LIT_JAMS
};
// A mode added to the enum has to be added here too.
ENUMERATORS(WayCongestionDisplayMode, NONE, REVEAL, WORLD_BOUNDARY, CELL_BOUNDARY, WAVES, WAVES_LIT, LIGHTS, LIGHTS_MAX,
            DEBUG, TEXTURE, ROAD_CLASS, BACKBONE_ADJACENT, LIT_JAMS)

}  // namespace corvantis
