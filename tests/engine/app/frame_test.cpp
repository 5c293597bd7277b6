/*
 * Draws a small scene with a real window and checks the picture and the input together: the
 * interface has to cover the world both in what is seen and in what a click reaches. The scene is
 * loaded and clicked as the run starts, and the picture it leaves is read from its file
 * afterwards.
 */
#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/graphics/picturefile.h"
#include "engine/physics/boxcollider.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "engine/view/cameraview.h"
#include "engine/view/spriteview.h"
#include "support/datafolder.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

// The counters are static, so the test can read them without finding the object in its scene. They
// add up over the whole process.
class Clicked : public Component, public PointerClickListener, public TriggerListener {
 public:
  void PointerClicked(const PointerEvent&) override { ++clicks; }
  void TriggerEntered(Collider&, Collider&) override { ++entered; }
  static inline int clicks = 0, entered = 0;
};

// The ground is red; a green box of the interface covers its right half.
void BuildScene(SceneObject& root) {
  World& world = World::Current();
  SceneObject& eye = world.Create("eye", &root);
  eye.SetPosition({0, 10, 0});
  // Turned by 90 degrees about x, the camera looks straight down from its height of 10. The ground
  // takes the same rotation to face it.
  eye.SetRotation(Quaternion::Euler({90, 0, 0}));
  eye.Add<CameraView>().Lens().orthographic = true;
  SceneObject& ground = world.Create("ground", &root);
  ground.SetRotation(eye.Rotation());
  ground.SetLocalScale({99, 99, 1});
  ground.Add<SpriteView>().color = {1, 0, 0};
  ground.Add<BoxCollider>().SetTrigger(true);
  ground.Add<Clicked>();
  // Stands at the origin, inside the ground's trigger, and so causes the one entry that is
  // expected.
  world.Create("body", &root).Add<BoxCollider>();
  SceneObject& canvas = world.Create("canvas", &root);
  canvas.Add<Canvas>();
  SceneObject& panel = world.Create("panel", &canvas);
  // From the middle to the right edge and over the full height; a size delta of zero adds nothing
  // to that.
  Rectangle::For(panel).SetAnchors({0.5f, 0}, {1, 1});
  Rectangle::For(panel).SetSizeDelta({});
  panel.Add<Box>().SetColor({0, 1, 0});
}

TEST(Frame, ShowsTheWorldBelowTheInterface) {
  const TemporaryFolder folder;
  const auto file = folder / "frame.png";
  ApplicationOptions options{.screenshot = file, .size = {200, 100}, .frames = 3};
  options.userData = folder.Path(), options.data = DataFolder();
  std::unique_ptr<Application> application;
  // Without a display or graphics the application cannot be made, and the test is skipped, not
  // failed.
  try {
    application = std::make_unique<Application>("Test", "1", options);
  } catch (const std::exception& failure) {
    GTEST_SKIP() << "Nothing can be drawn here: " << failure.what();
  }
  application->world.DefineScene("scene", BuildScene);
  const auto click = [&](float x) {
    application->input.MoveMouse({x, 50});
    application->input.PressButton(PointerButton::LEFT, true);
    application->input.PressButton(PointerButton::LEFT, false);
  };
  const auto start = [&] {
    application->world.LoadScene("scene");
    // In a picture 200 wide the box begins at 100: 20 hits the ground, while at 180 the box keeps
    // the click from it.
    click(20);
    click(180);
  };
  EXPECT_EQ(application->Run(start), 0);
  const Picture picture = LoadPicture(file);
  // Channel 0 is red and 1 is green. The bounds leave a little room for rounding.
  EXPECT_GT(picture.At(20, 50)[0], 250);
  EXPECT_GT(picture.At(180, 50)[1], 250);
  EXPECT_LT(picture.At(180, 50)[0], 5);
  EXPECT_EQ(Clicked::clicks, 1);
  EXPECT_EQ(Clicked::entered, 1);
}

}  // namespace
}  // namespace engine
