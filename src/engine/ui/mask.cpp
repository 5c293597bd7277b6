/*
 * Registers a component that describes only what its base describes.
 */
#include "engine/ui/mask.h"

#include "engine/base/type.h"

namespace engine {

void Mask::Describe(Members<Mask>& m) { m.Base<Component>(); }
REGISTER_TYPE(Mask);

}  // namespace engine
