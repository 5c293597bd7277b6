// For views that lie on the ground, under a camera that looks straight down.
#pragma once
#include <memory>

#include "engine/base/math.h"

namespace engine {
struct Camera;
struct Material;
}  // namespace engine

namespace corvantis {

// Pixels of the interface in a world unit.
float GroundScale(const engine::Camera& camera);
// In x and z.
engine::Rect GroundSeen(const engine::Camera& camera);
// Lays a sprite down as a square, its top to the north.
engine::Matrix4 OnGround(engine::Vector3 center, float side);
// The colours of a mesh and nothing else, which is what software paints fastest.
const std::shared_ptr<engine::Material>& FlatMaterial(bool blended);

}  // namespace corvantis
