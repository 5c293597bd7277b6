/*
 * Gives a shape its saved fields, its name and a centre worked out on first use.
 */
#include "map/data/osmshape.h"

#include "map/shapes/utils.h"

namespace corvantis {

void OsmShape::Describe(engine::Members<OsmShape>& m) {
  m("id", &OsmShape::id)("x", &OsmShape::x)("y", &OsmShape::y)("tri", &OsmShape::tri)("lengthM", &OsmShape::lengthM);
}

engine::Vector3 OsmShape::GetPoint() const {
  // Without coordinates nothing is kept, so a call before loading returns a default vector and a
  // later one still finds the centre.
  if (!center_ && !worldCoordinates.empty()) center_ = Utils::GetCenter(worldCoordinates);
  return center_.value_or(engine::Vector3());
}

std::string OsmShape::GetName() const { return "osmShape_" + std::to_string(id); }

}  // namespace corvantis
