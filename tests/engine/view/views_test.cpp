#include <filesystem>

#include "engine/files/file.h"
#include "engine/graphics/linemesh.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/offscreen.h"
#include "engine/graphics/picturefile.h"
#include "engine/graphics/texture.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"
#include "engine/view/drawingview.h"
#include "engine/view/lineview.h"
#include "engine/view/maskview.h"
#include "engine/view/meshview.h"
#include "engine/view/sortinggroup.h"
#include "engine/view/spriteview.h"
#include "engine/view/textview.h"
#include "support/datafolder.h"

namespace engine {
namespace {

// Objects lie on the ground, seen from above; one unit is ten pixels, the origin in the middle.
class Views : public Offscreen {
 protected:
  Views() { Screen::Set({.size = {SIZE, SIZE}}); }
  ~Views() override { Screen::Set({}); }
  void SetUp() override {
    Offscreen::SetUp();
    eye = &AddCamera();
  }

  CameraView& AddCamera() {
    SceneObject& object = Lay("camera", {0, 10, 0});
    auto& camera = object.Add<CameraView>();
    camera.Lens().orthographic = true;
    return camera;
  }
  SceneObject& Lay(const char* name, Vector3 place, SceneObject* parent = nullptr) {
    SceneObject& object = world.Create(name, parent);
    object.SetPosition(place);
    object.SetRotation(Quaternion::Euler({90, 0, 0}));
    return object;
  }
  SpriteView& AddSprite(Vector3 place, const Color& color, int order = 0, SceneObject* parent = nullptr) {
    auto& sprite = Lay("sprite", place, parent).Add<SpriteView>();
    sprite.color = color;
    sprite.order = order;
    return sprite;
  }
  void Draw() {
    Canvas::LayOutAll();
    renderer->Begin();
    CameraView::DrawAll(*renderer);
    for (Canvas* canvas : Canvas::All()) renderer->Draw(canvas->Draw(), canvas->Scale());
    renderer->Present();
    frame = renderer->ReadScreen();
  }
  Pixel Of(Vector3 place) const {
    const Vector3 screen = eye->Lens().WorldToScreen(place);
    return At(static_cast<int>(screen.x), static_cast<int>(screen.y));
  }

  World world;
  CameraView* eye = nullptr;
};

TEST_F(Views, ShowWhatIsEnabledOnShownLayers) {
  SpriteView& sprite = AddSprite({}, RED);
  const auto isSeen = [&] {
    Draw();
    return Of({}) == RED_PIXEL;
  };
  EXPECT_TRUE(isSeen());
  sprite.SetEnabled(false);
  EXPECT_FALSE(isSeen());
  sprite.SetEnabled(true);
  sprite.Object().layer = 7;
  EXPECT_TRUE(isSeen());
  View::SetLayerShown(7, false);
  EXPECT_FALSE(isSeen());
  View::SetLayerShown(7, true);
  EXPECT_TRUE(isSeen());
  eye->Lens().layers = ~(1u << 7);
  EXPECT_FALSE(isSeen());

  // A copy shows the same.
  eye->Lens().layers = ~0u;
  world.Copy(sprite.Object()).SetPosition({3, 0, 0});
  sprite.Object().Destroy();
  world.EndFrame();
  EXPECT_FALSE(isSeen());
  EXPECT_EQ(Of({3, 0, 0}), RED_PIXEL);
}

TEST_F(Views, GroupsKeepTheirPartsTogether) {
  SceneObject &below = world.Create("below"), &above = world.Create("above");
  AddSprite({}, RED, 9, &below);
  SpriteView& part = AddSprite({}, GREEN, 1, &above);
  AddSprite({}, BLUE, 0, &above);
  Draw();
  EXPECT_EQ(Of({}), RED_PIXEL);
  auto& group = above.Add<SortingGroup>();
  group.order = 1;
  below.Add<SortingGroup>();
  Draw();
  EXPECT_EQ(Of({}), GREEN_PIXEL);
  part.Object().SetParent(&below);
  Draw();
  EXPECT_EQ(Of({}), (Pixel{0, 0, 255}));
  group.SetEnabled(false);
  Draw();
  EXPECT_EQ(Of({}), RED_PIXEL);
}

TEST_F(Views, MasksFillBars) {
  Picture fading(100, 1);
  for (int x = 0; x < 100; ++x) fading.At(x, 0)[3] = static_cast<uint8_t>(255 - x * 255 / 100);
  SceneObject& bar = world.Create("bar");
  SpriteView& filling = AddSprite({}, GREEN, 0, &bar);
  filling.size = {4, 1};
  auto& mask = Lay("mask", {}, &bar).Add<MaskView>();
  mask.Object().SetLocalScale({4, 1, 1});
  mask.sprite = {.texture = std::make_shared<Texture>(fading)};
  mask.cutOff = 0.5f;
  filling.mask = &mask;
  Draw();
  EXPECT_EQ(Of({-1, 0, 0}), GREEN_PIXEL);
  EXPECT_EQ(Of({1, 0, 0}), BLACK_PIXEL);

  // The copy is cut by its own mask.
  SceneObject& copy = world.Copy(bar);
  copy.SetPosition({0, 0, 3});
  copy.GetInChildren<MaskView>()->cutOff = 0.1f;
  Draw();
  EXPECT_EQ(Of({1, 0, 3}), GREEN_PIXEL);
  EXPECT_EQ(Of({1, 0, 0}), BLACK_PIXEL);
}

TEST_F(Views, AnImageShowsWhatACameraSees) {
  AddSprite({-1, 0, 2}, GREEN).Object().layer = 5;
  eye->Lens().layers = ~(1u << 5);
  CameraView& map = AddCamera();
  map.Lens().target = std::make_shared<Texture>(40, 40);
  map.Lens().size = 4;
  map.Lens().background = BLUE;
  SceneObject& canvas = world.Create("canvas");
  canvas.Add<Canvas>();
  SceneObject& panel = world.Create("panel", &canvas);
  Rectangle::For(panel).SetSize({40 / canvas.Get<Canvas>()->Scale(), 40 / canvas.Get<Canvas>()->Scale()});
  panel.Add<Image>().SetSprite({.texture = map.Lens().target, .size = {40, 40}});
  Draw();
  EXPECT_EQ(At(45, 60), GREEN_PIXEL);
  EXPECT_EQ(At(55, 60), (Pixel{0, 0, 255}));
  EXPECT_EQ(At(45, 40), (Pixel{0, 0, 255}));
  EXPECT_EQ(At(25, 50), BLACK_PIXEL);
}

// A street with markers, as the duty shows them. The picture is written where VIEWS_PICTURE says.
TEST_F(Views, AStreetWithMarkers) {
  Fonts fonts(DataFolder() / "Fonts");
  window->Resize({640, 360});
  Screen::Set({.size = {640, 360}});
  Camera& lens = eye->Lens();
  lens.orthographic = false;
  lens.fieldOfView = 40;
  lens.background = Color::Hex(0x12191E);
  eye->Object().SetPosition({0, 9, -4});
  eye->Object().SetRotation(Quaternion::Euler({66, 0, 0}));

  const auto house = std::make_shared<Mesh>();
  house->positions = {{0, 0, 0}, {1, 0, 0}, {1, 0, 1}, {0, 0, 1}, {0, 1, 0}, {1, 1, 0}, {1, 1, 1}, {0, 1, 1}};
  house->indices = {4, 7, 6, 4, 6, 5, 0, 4, 5, 0, 5, 1, 1, 5, 6, 1, 6, 2, 0, 3, 7, 0, 7, 4};
  house->Changed();
  const auto walls = std::make_shared<Material>();
  walls->shader = "shaded", walls->blend = Blend::OPAQUE, walls->depthWrite = true;
  for (int i = -4; i < 4; ++i) {
    SceneObject& object = world.Create("house");
    object.SetPosition({i * 1.2f, 0, 0.7f});
    object.SetLocalScale({0.9f, 0.3f + 0.1f * static_cast<float>(i & 3), 0.8f});
    auto& view = object.Add<MeshView>();
    view.mesh = house, view.material = walls, view.color = Color::Hex(0x3A4A55);
  }
  auto& street = world.Create("street").Add<LineView>();
  street.SetPoints(std::vector<Vector3>{{-6, 0, 0}, {2, 0, 0}, {3.5f, 0, -2.5f}}, {0.4f, 2});
  street.color = Color::Hex(0x4A5863);
  street.style.casing = 1, street.style.casingColor = Color::Hex(0x0D1317);
  street.sortingLayer = -1;
  auto& name = Lay("name", {0, 0.01f, 0}).Add<TextView>();
  name.SetText("Station Road");
  name.SetStyle({.weight = FontWeight::MEDIUM, .size = 24, .color = Color::Hex(0xAEBBC5), .outline = 2});

  SceneObject& marker = world.Create("marker");
  marker.SetPosition({-2, 0.6f, -1.5f});
  marker.SetRotation(eye->Object().Rotation());
  marker.Add<SortingGroup>().order = 1;
  auto disc = std::make_shared<DrawList>();
  disc->Box({.rect = {-26, -26, 52, 52}, .radius = 26, .fill = Color::Hex(0x10171C)});
  disc->Ring({.radius = 26, .width = 4, .to = 250, .color = WHITE});
  marker.Add<DrawingView>().drawing = disc;
  auto& icon = marker.Add<TextView>();
  icon.SetText("<sprite name=\"fire\">");
  icon.SetStyle({.size = 32});
  icon.color = Color::Hex(0xFF8A57);
  icon.order = 1;
  SceneObject& other = world.Copy(marker);
  other.SetPosition({-1.7f, 0.6f, -1.7f});
  other.Get<TextView>()->SetText("<sprite name=\"shield\">");
  other.Get<TextView>()->color = Color::Hex(0x62A9FF);
  Draw();

  if (const char* file = std::getenv("VIEWS_PICTURE")) {
    const auto bytes = EncodePng(frame);
    WriteFile(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
  }
  EXPECT_EQ(Of({-5, 0, 0}), (Pixel{0x4A, 0x58, 0x63}));
  EXPECT_EQ(Of({4, 0, 0}), (Pixel{0x12, 0x19, 0x1E}));
  // The later marker covers the first one, with its icon.
  const Vector3 middle = eye->Lens().WorldToScreen(other.Position());
  int blue = 0;
  for (int x = -20; x < 20; ++x) {
    const Pixel pixel = At(static_cast<int>(middle.x) + x, static_cast<int>(middle.y));
    blue += pixel.blue > pixel.red + 40;
    EXPECT_LE(pixel.red, pixel.blue) << x;
  }
  EXPECT_GT(blue, 5);
  window->Resize({SIZE, SIZE});
}

}  // namespace
}  // namespace engine
