/*
 * Registers a place's members and decides which places count as the same.
 */
#include "map/data/osmpoi.h"

namespace corvantis {

void OsmPOI::Describe(engine::Members<OsmPOI>& m) {
  m.Base<OsmPolygon>()("name", &OsmPOI::name)("type", &OsmPOI::type)("isBuilding", &OsmPOI::isBuilding);
}

// Hash leaves the type out, so entries that differ only in type hash alike, yet a merge keeps
// both.
bool OsmPOI::Equals(const OsmShape& other) const {
  const auto* poi = dynamic_cast<const OsmPOI*>(&other);
  return poi && poi->id == id && poi->isBuilding == isBuilding && poi->type == type;
}

}  // namespace corvantis
