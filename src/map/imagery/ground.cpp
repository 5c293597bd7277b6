#include "map/imagery/ground.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/material.h"

namespace corvantis {
namespace {

std::shared_ptr<engine::Material> MakeFlatMaterial(engine::Blend blend) {
  return std::make_shared<engine::Material>(engine::Material{.shader = "flat", .blend = blend, .depthTest = false});
}

}  // namespace

float GroundScale(const engine::Camera& camera) {
  return camera.PixelsPerUnit(std::max(camera.position.y, camera.nearPlane)) / camera.density;
}

engine::Rect GroundSeen(const engine::Camera& camera) {
  const engine::Vector2 middle{camera.position.x, camera.position.z};
  return engine::Rect::Around(middle, camera.PixelRect().Size() / (GroundScale(camera) * camera.density));
}

engine::Matrix4 OnGround(engine::Vector3 center, float side) {
  return {{side, 0, 0, 0, 0, 0, side, 0, 0, -side, 0, 0, center.x, center.y, center.z, 1}};
}

const std::shared_ptr<engine::Material>& FlatMaterial(bool blended) {
  static const auto opaque = MakeFlatMaterial(engine::Blend::OPAQUE), alpha = MakeFlatMaterial(engine::Blend::ALPHA);
  return blended ? alpha : opaque;
}

}  // namespace corvantis
