#include "engine/view/cameraview.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/graphics/texture.h"
#include "engine/input/input.h"
#include "engine/physics/boxcollider.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/view/billboard.h"
#include "engine/view/view.h"

namespace engine {
namespace {

using testing::ElementsAre;

class CameraTest : public testing::Test {
 protected:
  CameraTest() { Screen::Set({.size = {200, 100}}); }
  ~CameraTest() override { Screen::Set({}); }

  // Looks down on the ground: ten pixels are a unit, the object's place is in the middle of the screen.
  CameraView& AddCamera(const char* name, int order = 0) {
    SceneObject& object = world.Create(name);
    object.SetPosition({0, 50, 0});
    object.SetRotation(Quaternion::Euler({90, 0, 0}));
    auto& camera = object.Add<CameraView>();
    camera.order = order;
    camera.Lens().orthographic = true;
    return camera;
  }
  BoxCollider& AddBox(const char* name, Vector3 place) {
    SceneObject& object = world.Create(name);
    object.SetPosition(place);
    return object.Add<BoxCollider>();
  }
  static std::vector<std::string> HitsAt(Vector2 position) {
    std::vector<PointerHit> hits;
    CameraView::Surface().FindHits(position, hits);
    std::vector<std::string> names;
    for (const PointerHit& hit : hits) names.push_back(hit.object->name);
    return names;
  }

  World world;
};

TEST_F(CameraTest, TheFirstThatDrawsToTheScreenIsTheMainOne) {
  EXPECT_EQ(CameraView::Main(), nullptr);
  CameraView &tags = AddCamera("tags", 5), &map = AddCamera("map"), &picture = AddCamera("picture", -1);
  picture.Lens().target = std::make_shared<Texture>(20, 20);
  EXPECT_THAT(CameraView::All(), ElementsAre(&picture, &map, &tags));
  EXPECT_EQ(CameraView::Main(), &map);
  map.SetEnabled(false);
  EXPECT_EQ(CameraView::Main(), &tags);

  tags.Object().SetPosition({7, 50, 3});
  EXPECT_EQ(tags.Lens().ScreenToWorld({100, 50, 50}), (Vector3{7, 0, 3}));
  Screen::Set({.size = {400, 400}});
  EXPECT_EQ(tags.Lens().ScreenToWorld({200, 200, 50}), (Vector3{7, 0, 3}));
}

TEST_F(CameraTest, ThePointerMeetsWhatTheCamerasSee) {
  AddCamera("map");
  AddBox("low", {}).Object().Add<BoxCollider>();
  AddBox("high", {0, 2, 0});
  AddBox("watching", {0, 4, 0}).catchesPointer = false;
  AddBox("tag", {0, -9, 0}).Object().layer = 6;
  EXPECT_THAT(HitsAt({100, 50}), ElementsAre("high", "low", "tag"));
  EXPECT_THAT(HitsAt({120, 50}), ElementsAre());

  View::SetLayerShown(6, false);
  EXPECT_THAT(HitsAt({100, 50}), ElementsAre("high", "low"));
  View::SetLayerShown(6, true);

  // What the later camera shows covers the map, however deep it lies.
  CameraView& tags = AddCamera("tags", 1);
  CameraView::Main()->Lens().layers = ~(1u << 6);
  tags.Lens().layers = 1u << 6;
  EXPECT_THAT(HitsAt({100, 50}), ElementsAre("high", "low"));
  tags.takesPointer = true;
  EXPECT_THAT(HitsAt({100, 50}), ElementsAre("tag", "high", "low"));
  tags.Lens().viewport = {0.6f, 0, 0.4f, 1};
  EXPECT_THAT(HitsAt({100, 50}), ElementsAre("high", "low"));
}

class Clicked : public Component, public PointerClickListener {
 public:
  void PointerClicked(const PointerEvent& event) override { ++clicks, at = event.worldPosition; }
  int clicks = 0;
  Vector3 at;
};

TEST_F(CameraTest, CanvasesLieAboveTheWorld) {
  AddCamera("map");
  auto& marker = AddBox("marker", {}).Object().Add<Clicked>();
  SceneObject& canvas = world.Create("canvas");
  canvas.Add<Canvas>().SetOrder(-100);
  SceneObject& panel = world.Create("panel", &canvas);
  Rectangle::For(panel).SetSize({20, 20});
  panel.Add<Box>();
  auto& button = panel.Add<Clicked>();

  Input input;
  input.Add(CameraView::Surface());
  input.Add(Canvas::Surface());
  const auto click = [&] {
    input.MoveMouse({101, 51});
    input.PressButton(PointerButton::LEFT, true);
    input.PressButton(PointerButton::LEFT, false);
    Canvas::LayOutAll();
    input.Update();
  };
  click();
  EXPECT_TRUE(input.IsPointerOverCanvas());
  EXPECT_EQ(button.clicks, 1);
  EXPECT_EQ(marker.clicks, 0);
  panel.SetActive(false);
  TheClock().Advance(1);
  click();
  EXPECT_FALSE(input.IsPointerOverCanvas());
  EXPECT_EQ(marker.clicks, 1);
  EXPECT_NEAR(marker.at.y, 0.5f, 1e-4f);
}

TEST_F(CameraTest, BillboardsFaceTheCamera) {
  CameraView& camera = AddCamera("map");
  SceneObject& parent = world.Create("parent");
  parent.SetRotation(Quaternion::Euler({0, 30, 0}));
  SceneObject& marker = world.Create("marker", &parent);
  marker.Add<Billboard>();
  EXPECT_NEAR(Angle(marker.Rotation() * FORWARD, -UP), 0, 0.1f);
  camera.Object().SetRotation(Quaternion::Euler({40, 0, 0}));
  world.Update();
  EXPECT_NEAR(Angle(marker.Rotation() * FORWARD, camera.Object().Rotation() * FORWARD), 0, 0.1f);
}

}  // namespace
}  // namespace engine
