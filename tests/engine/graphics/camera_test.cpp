/*
 * Checks that the camera's conversions between world, screen, viewport and ray agree with each
 * other and with its matrix, in perspective and orthographic projection, and that its size comes
 * from its target texture.
 */
#include "engine/graphics/camera.h"

#include <gtest/gtest.h>

#include "engine/graphics/texture.h"

namespace engine {
namespace {

void ExpectNear(Vector3 actual, Vector3 expected, float tolerance = 1e-3f) {
  EXPECT_NEAR(actual.x, expected.x, tolerance);
  EXPECT_NEAR(actual.y, expected.y, tolerance);
  EXPECT_NEAR(actual.z, expected.z, tolerance);
}

TEST(Camera, ConversionsUndoEachOtherAndMatchTheMatrix) {
  Camera camera;
  camera.position = {120, 30, -80};
  camera.rotation = Quaternion::Euler({70, 25, 0});
  camera.viewport = {0.25f, 0, 0.5f, 1};
  for (const bool orthographic : {false, true}) {
    camera.orthographic = orthographic;
    // Built along the camera's own axes, 25 units ahead of it, so the screen's z must be 25 in
    // either projection.
    const Vector3 point = camera.position + camera.rotation * Vector3{2, -1, 25};
    const Vector3 screen = camera.WorldToScreen(point);
    EXPECT_NEAR(screen.z, 25, 1e-3f);
    ExpectNear(camera.ScreenToWorld(screen), point);
    const Vector3 clip = camera.ViewProjection().TransformPoint(point);
    const Vector3 viewport = camera.WorldToViewport(point);
    // Clip space runs from -1 to 1 and the viewport from 0 to 1, hence the half and the shift.
    EXPECT_NEAR(clip.x * 0.5f + 0.5f, viewport.x, 1e-4f);
    EXPECT_NEAR(clip.y * 0.5f + 0.5f, viewport.y, 1e-4f);

    const Ray ray = camera.ScreenToRay({screen.x, screen.y});
    const float distance = Dot(point - ray.origin, ray.direction);
    ExpectNear(ray.At(distance), point, 5e-3f);
  }
}

TEST(Camera, TakesItsSizeFromWhatItDrawsInto) {
  Camera camera;
  camera.target = std::make_shared<Texture>(200, 400);
  EXPECT_EQ(camera.Aspect(), 0.5f);
  EXPECT_EQ(camera.ViewportToScreen({0.5f, 0.5f, 1}), (Vector3{100, 200, 1}));
  camera.orthographic = true;
  camera.size = 4;
  // The size is half the height: 400 pixels / (2 * 4) = 50. The distance of 7 plays no part
  // without perspective.
  EXPECT_EQ(camera.PixelsPerUnit(7), 50);
}

}  // namespace
}  // namespace engine
