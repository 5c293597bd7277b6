#pragma once
#include <memory>

#include "engine/base/math.h"

namespace engine {

class Mesh;

// A box around the origin whose corners have these radii. Each vertex's colour is its normal, 127 standing for 0.
// Equal ones share their mesh, and so their draw call.
std::shared_ptr<Mesh> RoundedBox(Vector3 size, Vector3 radii);

}  // namespace engine
