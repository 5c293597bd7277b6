/*
 * Registers a building's height, address and amenity after the members of its OsmPolygon base.
 */
#include "map/data/osmbuilding.h"

namespace corvantis {

void OsmBuilding::Describe(engine::Members<OsmBuilding>& m) {
  m.Base<OsmPolygon>()("height", &OsmBuilding::height)("address", &OsmBuilding::address);
  m("amenity", &OsmBuilding::amenity);
}

}  // namespace corvantis
