/*
 * Registers meta after the members of the OsmShape base.
 */
#include "map/data/osmline.h"

namespace corvantis {

void OsmLine::Describe(engine::Members<OsmLine>& m) { m.Base<OsmShape>()("meta", &OsmLine::meta); }

}  // namespace corvantis
