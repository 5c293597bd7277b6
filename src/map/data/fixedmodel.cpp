/*
 * Registers the model's name after the members of its OsmShape base.
 */
#include "map/data/fixedmodel.h"

namespace corvantis {

void FixedModel::Describe(engine::Members<FixedModel>& m) { m.Base<OsmShape>()("modelName", &FixedModel::modelName); }

}  // namespace corvantis
