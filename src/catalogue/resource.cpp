/*
 * Ties an owned resource's type id to its data field.
 */
#include "catalogue/resource.h"

#include "engine/base/type.h"

namespace corvantis {

void Resource::Describe(engine::Members<Resource>& m) { m("ofTypeId", &Resource::ofTypeId); }

}  // namespace corvantis
