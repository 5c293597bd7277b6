/*
 * Registers meta and the holes after the members of OsmShape.
 */
#include "map/data/osmpolygon.h"

namespace corvantis {

void OsmPolygon::Describe(engine::Members<OsmPolygon>& m) {
  m.Base<OsmShape>()("meta", &OsmPolygon::meta)("holes", &OsmPolygon::holes);
}

}  // namespace corvantis
