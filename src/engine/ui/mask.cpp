#include "engine/ui/mask.h"

#include "engine/base/type.h"

namespace engine {

void Mask::Describe(Members<Mask>& m) { m.Base<Component>(); }
static const Registration<Mask> registration;

}  // namespace engine
