/*
 * Checks virtual cameras, dollies, lights and effects by their outcome. CameraRig advances the
 * clock, updates the world and reads where the real camera stands. LitBall draws a rounded solid
 * offscreen and looks at single pixels, so Draw has to come before each look at a changed scene.
 */
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/graphics/offscreen.h"
#include "engine/scene/world.h"
#include "engine/space/camerabrain.h"
#include "engine/space/dolly.h"
#include "engine/space/light.h"
#include "engine/space/postprocess.h"
#include "engine/space/solid.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"

namespace engine {
namespace {

template <class T>
T& AddAt(World& world, Vector3 position, SceneObject* parent = nullptr) {
  SceneObject& object = world.Create("thing", parent);
  object.SetLocalPosition(position);
  return object.Add<T>();
}

struct CameraRig : testing::Test {
  // Members are set up in the order of their declaration: the world, the rig in it and the camera
  // under the rig. The brain can be added once all three exist.
  CameraRig() { camera.Object().Add<CameraBrain>(); }
  float XAfter(double seconds) {
    TheClock().Advance(seconds);
    world.Update();
    return camera.Object().Position().x;
  }

  World world;
  SceneObject& rig = world.Create("rig");
  CameraView& camera = AddAt<CameraView>(world, {}, &rig);
};

TEST_F(CameraRig, BlendsToTheHighestPriorityAndTurnsBackWithoutAJump) {
  auto &first = AddAt<VirtualCamera>(world, {10, 0, 0}, &rig), &second = AddAt<VirtualCamera>(world, {20, 0, 0}, &rig);
  // Has the highest priority but does not stand under this rig, so it must have no effect.
  AddAt<VirtualCamera>(world, {99, 0, 0}).priority = 99;  // of another rig
  first.priority = 1;
  first.blend = second.blend = 2;
  EXPECT_EQ(XAfter(0.1), 10) << "the first shot has nothing to come from";
  second.priority = 2;
  // One of the two seconds has passed, so the camera is halfway from 10 to 20.
  EXPECT_FLOAT_EQ(XAfter(1), 15);
  // The way back starts from 15, where the camera is now, and not from 20.
  second.SetEnabled(false);
  EXPECT_NEAR(XAfter(0.01), 15, 0.01);
  EXPECT_EQ(XAfter(2), 10);
}

TEST_F(CameraRig, ADollyMovesEvenlyThroughItsPointsAndStopsAtTheEnds) {
  auto& dolly = AddAt<VirtualCamera>(world, {}, &rig).Object().Add<Dolly>();
  dolly.path = &world.Create("path");
  for (const float x : {1.0f, 3.0f, 9.0f}) world.Create("point", dolly.path).SetPosition({x, 0, 0});
  EXPECT_NEAR(dolly.Length(), 8, 0.01);
  // The path runs from 1 to 9 with its points unevenly spaced, yet a distance of 5 leads to 1 + 5
  // = 6. Distances of -1 and 20 stop at the ends.
  for (const auto& [distance, x] : {std::pair{-1.0f, 1}, {1, 2}, {5, 6}, {20, 9}}) {
    dolly.distance = distance;
    EXPECT_NEAR(XAfter(0.1), x, 0.01);
  }
}

// A ball of radius 1 fills the middle 40 pixels.
struct LitBall : Offscreen {
  LitBall() {
    Screen::Set({.size = {SIZE, SIZE}});
    // Rounding by half the size on each axis turns the box into a ball.
    ball.size = {2, 2, 2}, ball.round = {1, 1, 1};
    view.Lens().orthographic = true, view.Lens().size = 2.5f;
  }
  // The screen is shared by the whole program and must not keep this size for other tests.
  ~LitBall() override { Screen::Set({}); }
  void Draw() {
    renderer->Begin();
    CameraView::DrawAll(*renderer);
    frame = renderer->ReadScreen();
  }

  World world;
  Solid& ball = AddAt<Solid>(world, {0, 5, 0});
  CameraView& view = AddAt<CameraView>(world, {0, 5, -10});
};

TEST_F(LitBall, IsBrightTowardsTheLightHoweverItIsTurned) {
  Light& light = AddAt<Light>(world, {4, 5, 0});
  light.range = 10, light.color = RED;
  ball.Object().SetRotation(Quaternion::Euler({0, 140, 30}));
  Draw();
  // At 20 pixels a unit, column 66 is 0.8 right of the middle, on the side of the light, and
  // column 34 as far on the dark side.
  EXPECT_GT(At(66, 50).red, 180);
  EXPECT_EQ(At(34, 50), BLACK_PIXEL);
  EXPECT_EQ(At(68, 68), BLACK_PIXEL) << "a box would be there";
  light.SetEnabled(false);
  Draw();
  EXPECT_EQ(At(66, 50), BLACK_PIXEL);
}

TEST_F(LitBall, BloomsAndBlursOnlyWhenAsked) {
  ball.glow = 1;
  auto& post = view.Object().Add<PostProcess>();
  // Column 70 lies at the very edge of the ball, so red there has spilled over from it.
  const auto besideIt = [this] { return Draw(), At(70, 50).red; };
  EXPECT_EQ(besideIt(), 0);
  EXPECT_EQ(At(50, 50), WHITE_PIXEL);
  post.bloom = 1;
  EXPECT_GT(besideIt(), 30);
  // Bloom is off again, so what spills now comes from the blur: the focus is at 1, while the ball
  // is 10 away.
  post.bloom = 0, post.aperture = 5, post.focusDistance = 1;
  EXPECT_GT(besideIt(), 0);
}

}  // namespace
}  // namespace engine
