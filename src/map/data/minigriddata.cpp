/*
 * Registers the fire grid's resolution and its three arrays by name; whether they fit together is
 * checked when a tile is read.
 */
#include "map/data/minigriddata.h"

namespace corvantis {

void MinigridData::Describe(engine::Members<MinigridData>& m) {
  m("resolution", &MinigridData::resolution)("fireFuel", &MinigridData::fireFuel);
  m("fireInitEnergy", &MinigridData::fireInitEnergy)("hasWater", &MinigridData::hasWater);
}

}  // namespace corvantis
