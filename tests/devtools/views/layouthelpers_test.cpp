#include <gmock/gmock.h>

#include "engine/view/cameraview.h"
#include "support/writtenlayout.h"

namespace corvantis {
namespace {

TEST(HelpersForLayouts, TurnScaleAndRecolour) {
  WrittenLayout game(
      R"(<Rectangle name="eye" add="CameraView MouseLookCamera RenderWithShader" replaceShader="hatching"/>
    <Rectangle name="shelf"><Box name="cup"/><Box name="lid" active="false"/></Rectangle>
    <Rectangle add="ScaleAll" roots="shelf" scale="2"/>)");
  const auto& camera = game.Get<engine::CameraView>("eye");
  EXPECT_EQ(camera.Lens().shader, "hatching");
  EXPECT_EQ(game.Shown("cup").LocalScale().x, 2);

  game.application.input.MoveMouse(game.application.input.MousePosition() + engine::Vector2{0, 2000});
  game.Frames(2);
  EXPECT_NEAR(camera.Object().LocalRotation().EulerAngles().x, 300, 0.01) << "no further than 60 degrees up";
}

}  // namespace
}  // namespace corvantis
