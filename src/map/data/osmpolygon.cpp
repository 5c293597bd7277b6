#include "map/data/osmpolygon.h"

namespace corvantis {

void OsmPolygon::Describe(engine::Members<OsmPolygon>& m) {
  m.Base<OsmShape>()("meta", &OsmPolygon::meta)("holes", &OsmPolygon::holes);
}

void OsmPolygon::CleanStaticLocal() {
  for (const auto& hole : holes) hole->CleanStaticLocal();
  meta = {};
  OsmShape::CleanStaticLocal();
}

}  // namespace corvantis
