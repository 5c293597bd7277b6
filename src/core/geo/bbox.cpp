/*
 * Lists the box's four edges by name for the engine's member description.
 */
#include "core/geo/bbox.h"

#include "engine/base/type.h"

namespace corvantis {

void Bbox::Describe(engine::Members<Bbox>& members) {
  members("xMin", &Bbox::xMin)("xMax", &Bbox::xMax)("yMin", &Bbox::yMin)("yMax", &Bbox::yMax);
}

}  // namespace corvantis
