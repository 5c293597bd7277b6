/*
 * Draws sprites, meshes, lines, lists and masks through a RenderQueue and checks the pixels where
 * the camera says they should be. Most scenes lie flat on the ground under the fixture's camera,
 * which looks straight down, so x goes right and z goes up on the screen. Placements, materials
 * and shader values are filled in first, then queued, then shown. The last test compares whole
 * frames to prove that a change to any listed input reaches the screen.
 */
#include <functional>

#include "engine/graphics/linemesh.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/offscreen.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

class WorldDrawing : public Offscreen {
 protected:
  // Lies on the ground, ten pixels for each unit of its size.
  static Placement On(Vector3 place, float size = 1) {
    // A sprite stands upright by itself; the turn by 90 degrees about x lays it flat, facing the
    // camera above.
    return {.transform = Matrix4::Transform(place, Quaternion::Euler({90, 0, 0}), {size, size, size})};
  }
  static std::shared_ptr<Material> Plain(const Color& color, Blend blend = Blend::ALPHA) {
    auto material = std::make_shared<Material>();
    material->color = color;
    material->blend = blend;
    return material;
  }
  // The pixel that shows a place on the ground.
  Pixel Of(Vector3 place) const {
    const Vector3 screen = camera.WorldToScreen(place);
    // Cutting off the fraction gives the pixel that contains the point: the origin is at 50, 50.
    return At(static_cast<int>(screen.x), static_cast<int>(screen.y));
  }
};

TEST_F(WorldDrawing, ThingsAppearWhereTheCameraSaysTheyAre) {
  camera.orthographic = false;
  camera.position = {3, 8, -6};
  camera.rotation = Quaternion::Euler({50, -20, 0});
  RenderQueue queue;
  queue.Add(On({1, 0, 2}, 0.6f), Sprite{}, RED);
  queue.Add(On({-2, 0, 0}, 0.6f), Sprite{}, GREEN);
  Show(queue);
  EXPECT_EQ(Of({1, 0, 2}), RED_PIXEL);
  EXPECT_EQ(Of({-2, 0, 0}), GREEN_PIXEL);
  EXPECT_EQ(Of({0, 0, 1}), BLACK_PIXEL);
}

TEST_F(WorldDrawing, LayersOrdersAndDistancesDecideWhatIsOnTop) {
  RenderQueue queue;
  // Green is queued before red in each pair, so drawing in the order of adding would leave red on
  // top.
  auto add = [&](Vector3 place, const Color& color, int sortingLayer, int order) {
    Placement placement = On(place, 2);
    placement.sortingLayer = static_cast<int16_t>(sortingLayer);
    placement.order = order;
    queue.Add(placement, Sprite{}, color);
  };
  // Each pair shares a place; the green one belongs on top.
  add({-3, 0, 0}, GREEN, 1, 0), add({-3, 0, 0}, RED, 0, 9);
  // In the pair above, layer 1 beats layer 0 despite the order of 9. Here the layers are equal and
  // the order decides; in the next pair only the height differs, and the one nearer to the camera
  // wins.
  add({0, 0, 0}, GREEN, 0, 3), add({0, 0, 0}, RED, 0, -3);
  add({3, 1, 0}, GREEN, 0, 0), add({3, 0, 0}, RED, 0, 0);
  Placement hidden = On({0, 0, 3}, 2);
  hidden.layer = 5;
  queue.Add(hidden, Sprite{}, RED);
  // Clears bit 5, the layer of the hidden sprite, and leaves the others on.
  camera.layers = ~(1u << 5);
  Show(queue);
  for (const float x : {-3.0f, 0.0f, 3.0f}) EXPECT_EQ(Of({x, 0, 0}), GREEN_PIXEL) << x;
  EXPECT_EQ(Of({0, 0, 3}), BLACK_PIXEL);
}

TEST_F(WorldDrawing, GroupsStayTogether) {
  RenderQueue queue;
  auto add = [&](uint32_t group, float height, int inner, const Color& color) {
    Placement placement = On({0, 0, 0}, 2);
    placement.group = group;
    placement.groupPosition = {0, height, 0};
    placement.inner = inner;
    queue.Add(placement, Sprite{}, color);
  };
  // The inner order of 100 counts within group 1 alone. Group 2 is higher, so nearer to the
  // camera, and comes on top as a whole; inside it green, with 1, covers blue, with 0.
  add(1, 0, 100, RED);
  add(2, 1, 0, BLUE);
  add(2, 1, 1, GREEN);
  Show(queue);
  EXPECT_EQ(Of({0, 0, 0}), GREEN_PIXEL);
}

TEST_F(WorldDrawing, SolidMeshesHideWhatIsBehindThem) {
  const auto quad = std::make_shared<Mesh>();
  quad->positions = {{-1, 0, -1}, {1, 0, -1}, {1, 0, 1}, {-1, 0, 1}};
  quad->indices = {0, 1, 2, 0, 2, 3};
  quad->Changed();
  const auto solid = Plain(WHITE, Blend::OPAQUE);
  solid->depthWrite = true;
  RenderQueue queue;
  // Drawn first because of its lower order, yet it stays visible: the red mesh comes later but
  // lies 2 units lower and fails the depth test.
  queue.Add({.transform = Matrix4::Transform({0, 2, 0}, {}, {1, 1, 1}), .order = 0}, quad, solid, GREEN);
  queue.Add({.order = 1}, quad, solid, RED);
  queue.Add({.transform = Matrix4::Transform({3, 0, 0}, {}, {1, 1, 1}), .order = 1}, quad, solid, RED);
  Show(queue);
  EXPECT_EQ(Of({0, 0, 0}), GREEN_PIXEL);
  EXPECT_EQ(Of({3, 0, 0}), RED_PIXEL);

  // The first triangle now has two equal corners and vanishes. The second keeps the half where x +
  // z is below 0 from the mesh's centre; the point looked at has 0.5 + 0.8 and is bare.
  quad->positions[2] = quad->positions[1];  // leaves the half below the diagonal
  quad->Changed();
  Show(queue);
  EXPECT_EQ(Of({3.5f, 0, 0.8f}), BLACK_PIXEL);

  queue.Clear();
  // If depth were kept from the last frame, the green mesh, 2 units higher, would still hide this
  // one.
  queue.Add({}, quad, solid, RED);  // the green one was in front of it
  Show(queue);
  EXPECT_EQ(Of({0, 0, -0.5f}), RED_PIXEL);
}

TEST_F(WorldDrawing, LinesAreAsWideAsTheyAreAndNeverThinnerThanTheirPixels) {
  const auto road = std::make_shared<LineMesh>();
  // Long enough to cross the screen even at size 500, which shows 1000 units.
  const Vector3 points[] = {{-1000, 0, 0}, {1000, 0, 0}};
  road->Add(points, {.units = 2, .pixels = 4}, WHITE);
  RenderQueue queue;
  queue.Add({}, road, {.casing = 3, .casingColor = RED});
  // At size 5 a unit is 10 pixels, so 2 units make 20 and half is 10. At 50 and 500 they would
  // make 2 and 0.4 pixels, and the minimum of 4 takes over, half of it being 2.
  for (const auto& [size, half] : {std::pair{5.0f, 10}, {50.0f, 2}, {500.0f, 2}}) {
    camera.size = size;
    Show(queue);
    for (const int side : {-1, 1}) {
      // The line's middle lies between pixels 49 and 50, so both sides are counted outwards from
      // there. The casing adds three red pixels beyond each edge.
      auto at = [&](int distance) { return At(50, side > 0 ? 50 + distance : 49 - distance); };
      EXPECT_EQ(at(half - 1), WHITE_PIXEL) << size;
      EXPECT_EQ(at(half), RED_PIXEL) << size;
      EXPECT_EQ(at(half + 2), RED_PIXEL) << size;
      EXPECT_EQ(at(half + 3), BLACK_PIXEL) << size;
    }
  }
}

TEST_F(WorldDrawing, TransparentLinesPaintTheirCornersOnce) {
  const auto line = std::make_shared<LineMesh>();
  const Vector3 corner[] = {{-3, 0, -3}, {-3, 0, 3}, {3, 0, 3}, {3, 0, -1}, {1, 0, -3}};
  // The last argument closes the outline, joining the last corner to the first.
  line->Add(corner, {.pixels = 12}, WHITE, true);
  RenderQueue queue;
  queue.Add({}, line, {.color = WHITE.WithAlpha(0.5f)});
  Show(queue);
  int painted = 0;
  for (int y = 0; y < SIZE; ++y)
    for (int x = 0; x < SIZE; ++x) {
      // Half white gives 128; a pixel painted twice would reach 191.
      EXPECT_LE(At(x, y).red, 130) << x << ' ' << y;
      painted += At(x, y).red >= 126;
    }
  // 24.8 units around, 12 pixels wide, less what the corners share.
  EXPECT_NEAR(painted, 248 * 12, 400);
  EXPECT_EQ(Of({-3, 0, 3}), (Pixel{128, 128, 128}));
}

TEST_F(WorldDrawing, LinesCanBeDashedAndShownInPart) {
  const auto line = std::make_shared<LineMesh>();
  const Vector3 ends[] = {{-4, 0, 0}, {4, 0, 0}};
  line->Add(ends, {.pixels = 10}, WHITE);
  RenderQueue queue;
  // The part is measured from the line's start at x = -4, so 2 to 7 means x from -2 to 3. Within
  // it the dashes are -2 to -1, 0 to 1 and 2 to 3.
  queue.Add({}, line, {.dash = 10, .gap = 10, .roundEnds = false, .from = 2, .to = 7});
  Show(queue);
  // The period of 20 pixels is two units.
  for (const auto& [x, isPainted] : {std::pair{-3.5f, false},
                                     {-1.5f, true},
                                     {-0.5f, false},
                                     {0.5f, true},
                                     {1.5f, false},
                                     {2.5f, true},
                                     {3.5f, false}})
    EXPECT_EQ(Of({x, 0, 0}), isPainted ? WHITE_PIXEL : BLACK_PIXEL) << x;
}

TEST_F(WorldDrawing, ShadersReadValuesOfObjectsMaterialsAndTheWorld) {
  DefineShader({.name = "test",
                .code = R"(
      uniform float _Green;
      uniform vec4 _Everywhere;
      vec4 Surface() { return vec4(_V, _Green, _Everywhere.z, _More.w); })",
                .objectValues = {"float _V", "vec4 _More"}});
  const auto material = Plain(WHITE);
  material->shader = "test";
  material->values.Set("_Green", 0.2f);
  // The objects set _V but not _More, so this value of the material has to stand in for it. Its w
  // is the alpha, 1.
  material->values.Set("_More", Vector4{0, 0, 0, 1});
  renderer->Globals().Set("_Everywhere", Vector4{0, 0, 0.4f, 0});
  RenderQueue queue;
  for (int i = 0; i < 3; ++i) {
    ShaderValues own;
    own.Set("_V", i * 0.5f);
    // The values end with each turn of the loop, before Show, so the queue has to take them over
    // while adding.
    queue.Add(On({i * 2.0f - 2, 0, 0}), Sprite{}, WHITE, material, &own);
  }
  Show(queue);
  EXPECT_EQ(Of({-2, 0, 0}), (Pixel{0, 51, 102}));
  // 0.5, 0.2 and 0.4 of 255 are 128, 51 and 102.
  EXPECT_EQ(Of({0, 0, 0}), (Pixel{128, 51, 102}));
  EXPECT_EQ(Of({2, 0, 0}), (Pixel{255, 51, 102}));
  // Objects that differ in their own values alone must still go out in one draw call.
  EXPECT_EQ(renderer->LastFrame().calls, 1);
}

TEST_F(WorldDrawing, AShaderDefinedAgainLeavesWhatIsDrawnAlready) {
  const auto material = Plain(WHITE);
  material->shader = "again";
  Camera left = camera, right = camera;
  left.viewport = {0, 0, 0.5f, 1}, right.viewport = {0.5f, 0, 0.5f, 1};
  RenderQueue queue;
  queue.Add(On({0, 0, 0}, 20), Sprite{}, WHITE, material);
  renderer->Begin();
  DefineShader({.name = "again", .code = "vec4 Surface() { return vec4(1.0, 0.0, 0.0, 1.0); }"});
  renderer->Draw(queue, left);
  // The left half was handed over with the red shader but isn't on the screen yet; it must keep
  // that shader although the name now means another.
  DefineShader({.name = "again", .code = "vec4 Surface() { return vec4(0.0, 1.0, 0.0, 1.0); }"});
  renderer->Draw(queue, right);
  renderer->Present();
  frame = renderer->ReadScreen();
  EXPECT_EQ(At(25, 50), RED_PIXEL);
  EXPECT_EQ(At(75, 50), GREEN_PIXEL);
}

TEST_F(WorldDrawing, MasksCutSpritesAtTheirCutOff) {
  Picture ramp(256, 1);
  // Alpha rises from 0 at the left to 255 at the right, which turns the cut-off into a place.
  for (int x = 0; x < 256; ++x) ramp.At(x, 0)[3] = static_cast<uint8_t>(x);
  auto mask = std::make_shared<SpriteMask>();
  mask->sprite = {std::make_shared<Texture>(ramp), {0, 0, 1, 1}, {256, 1}};
  mask->transform = On({0, 0, 0}, 4).transform;
  // The mask spans x from -2 to 2, so 0.75 is reached at x = 1. Red shows from 1 to 2; the
  // inverted mask shows green everywhere else, including beyond the mask's own edge at 2.5.
  mask->cutOff = 0.75f;
  auto inverted = std::make_shared<SpriteMask>(*mask);
  // The copy shares the texture and differs in this flag alone.
  inverted->inverted = true;
  RenderQueue queue;
  queue.Add(On({0, 0, 0}, 6), Sprite{}, RED, nullptr, nullptr, mask);
  queue.Add(On({0, 0, 0}, 6), Sprite{}, GREEN, nullptr, nullptr, inverted);
  Show(queue);
  EXPECT_EQ(Of({1.5f, 0, 0}), RED_PIXEL);
  EXPECT_EQ(Of({0.5f, 0, 0}), GREEN_PIXEL);
  EXPECT_EQ(Of({2.5f, 0, 0}), GREEN_PIXEL);
}

TEST_F(WorldDrawing, CamerasDrawIntoTexturesThatOthersShow) {
  Camera inner = camera;
  inner.target = std::make_shared<Texture>(40, 20);
  inner.background = CLEAR;
  RenderQueue scene;
  // The target is twice as wide as high, so the view is 20 units wide and 10 high. The sprite
  // covers x from 0 to 10, the right half of the texture.
  scene.Add(On({5, 0, 0}, 10), Sprite{}, RED.WithAlpha(0.5f));
  renderer->Begin();
  renderer->Draw(scene, inner);
  RenderQueue queue;
  queue.Add(On({-2, 0, 3}), Sprite{}, GREEN);
  queue.Add(On({0, 0, 0}, 8), Sprite{inner.target, {0, 0, 1, 1}, {40, 20}});
  renderer->Draw(queue, camera);
  renderer->Present();
  frame = renderer->ReadScreen();
  // Half red over black once; if alpha were applied again while showing the texture, 64 would be
  // left.
  EXPECT_EQ(Of({2, 0, 0}), (Pixel{128, 0, 0}));
  EXPECT_EQ(Of({-2, 0, 0}), BLACK_PIXEL);
  EXPECT_EQ(Of({-2, 0, 3}), GREEN_PIXEL);

  const Picture picture = renderer->Read(inner.target);
  // Reading gives back full red with the alpha beside it, not red already multiplied by its alpha.
  EXPECT_EQ(At(picture, 30, 10), RED_PIXEL);
  EXPECT_NEAR(picture.At(30, 10)[3], 128, 1);
  EXPECT_EQ(picture.At(10, 10)[3], 0);
}

TEST_F(WorldDrawing, ListsStandInTheWorld) {
  const auto list = std::make_shared<DrawList>();
  // With a radius of half its side the box is a circle; the scale of 0.1 makes it one unit in
  // radius.
  list->Box({.rect = {-10, -10, 20, 20}, .radius = 10, .fill = RED});
  // The clip belongs to the list and moves and shrinks with it. It keeps the right half, so green
  // shows at local x = 3 and red remains at -3.
  list->PushClip({0, -10, 10, 20});
  list->Box({.rect = {-5, -5, 10, 10}, .fill = GREEN});
  RenderQueue queue;
  queue.Add(On({2, 0, 1}, 0.1f), list);
  queue.Add(On({-2, 0, 1}, 0.1f), list, WHITE.WithAlpha(0.5f));
  Show(queue);
  EXPECT_EQ(Of({1.7f, 0, 1}), RED_PIXEL);
  EXPECT_EQ(Of({2.3f, 0, 1}), GREEN_PIXEL);
  // This is 9, 9 in the list's own units, inside the box but outside the circle.
  EXPECT_EQ(Of({2.9f, 0, 1.9f}), BLACK_PIXEL);
  EXPECT_EQ(Of({-2.3f, 0, 1}), (Pixel{128, 0, 0}));
  EXPECT_EQ(renderer->LastFrame().calls, 1);
}

// A frame like the last one isn't drawn, so what changes the picture must change the frame's record.
TEST_F(WorldDrawing, NoChangeIsOverlooked) {
  DefineShader({.name = "changing", .code = R"(
      uniform float _Own, _Shared;
      vec4 Surface() { return vec4(_Own, _Shared, Image(uv).r, 1.0); })"});
  const auto material = Plain(WHITE);
  material->shader = "changing";
  material->texture = std::make_shared<Texture>(Picture(2, 2));
  const auto mesh = std::make_shared<Mesh>();
  mesh->positions = {{0, 0}, {1, 0}, {0, 1}};
  mesh->indices = {0, 1, 2};
  mesh->Changed();
  const auto lines = std::make_shared<LineMesh>();
  lines->Add(std::vector<Vector3>{{-4, 0, 0}, {4, 0, 0}}, {.pixels = 2});
  LineStyle style;
  Camera inner = camera;
  inner.target = std::make_shared<Texture>(8, 8);
  const auto sign = std::make_shared<DrawList>();
  const auto black = std::make_shared<Texture>(Picture(2, 2)), white = std::make_shared<Texture>(Picture(2, 2));
  white->Change(0, 2).pixels.assign(16, 255);
  // Rebuilds the same three boxes each time, so calls with 2 and 1 differ in nothing but the
  // texture of the second box.
  const auto showBoxes = [&](int whiteOnes) {
    sign->Clear();
    for (int i = 0; i < 3; ++i)
      sign->Box({.rect = {i * 10.0f - 15, 10, 10, 10}, .texture = i < whiteOnes ? white : black});
  };
  DrawList canvas;

  // Queues everything anew from the captured objects, so two calls in a row describe the same
  // frame unless something was changed in between.
  const auto draw = [&] {
    RenderQueue queue;
    queue.Add(On({-3, 0, 2}, 2), mesh, material);
    queue.Add({}, lines, style);
    queue.Add(On({3, 0, 2}, 0.1f), sign);
    queue.Add(On({3, 0, -3}, 2), Sprite{inner.target, {0, 0, 1, 1}, {8, 8}});
    renderer->Begin();
    renderer->Draw(queue, camera);
    renderer->Draw(canvas);
    renderer->Present();
    return renderer->ReadScreen().pixels;
  };
  // The changes add up and run in this order, and some need an earlier one: the boxes must have
  // been shown with 2 white ones before 1 is a change of texture alone, and the canvas needs its
  // box before fading can be seen.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a material's value", [&] { material->values.Set("_Own", 1); }},
      {"a value for all", [&] { Renderer::Globals().Set("_Shared", 1); }},
      {"rows of a texture", [&] { material->texture->Change(0, 2).pixels.assign(16, 255); }},
      {"a mesh", [&] { mesh->positions[2].y = 0.5f, mesh->Changed(); }},
      {"lines",
       [&] {
         lines->Add(std::vector<Vector3>{{-4, 0, 1}, {4, 0, 1}}, {.pixels = 2});
       }},
      {"their style", [&] { style.casing = 1, style.casingColor = RED; }},
      {"a list in the world", [&] { showBoxes(2); }},
      {"which of its boxes show which texture", [&] { showBoxes(1); }},
      {"a list on the screen",
       [&] {
         canvas.Box({.rect = {0, 0, 10, 10}});
       }},
      {"its strength", [&] { canvas.Fade(0.5f); }},
      {"the camera", [&] { camera.position.x = 1; }},
      {"what a camera drew into a texture between the frames", [&] { renderer->Draw(RenderQueue(), inner); }},
  };
  auto before = draw();
  for (const auto& [what, change] : changes) {
    // Has no effect until the last change draws with this camera; its target, black so far, then
    // turns green.
    inner.background = GREEN;
    change();
    const auto after = draw();
    EXPECT_TRUE(after != before) << what;
    // Asks for a real drawing of the unchanged scene. If it differed from the frame before, that
    // frame would have kept something outdated.
    renderer->Redraw();
    EXPECT_TRUE(after == draw()) << what;
    before = after;
  }
}

}  // namespace
}  // namespace engine
