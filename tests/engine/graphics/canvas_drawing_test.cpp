/*
 * Draws shapes into a DrawList, shows it through the Offscreen fixture and compares single pixels
 * with values worked out by hand. Coordinates count from the bottom left, so a larger y is higher
 * up. The last test needs no renderer: it looks at the batches and the extent that the list itself
 * collects.
 */
#include "engine/graphics/offscreen.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

using CanvasDrawing = Offscreen;

TEST_F(CanvasDrawing, BoxesHaveRoundCornersAndBordersOfWholePixels) {
  for (const float scale : {1.0f, 1.25f, 0.85f}) {
    DrawList list;
    // Lies between two pixels at every scale but the first.
    list.Box({.rect = {11, 11, 50, 30}, .radius = 6, .fill = RED, .border = 1, .borderColor = GREEN});
    list.Box({.rect = {11, 55, 50, 1}, .fill = WHITE});
    Show(list, scale);
    // Edges snap to whole pixels: 11 * 1.25 = 13.75 becomes 14, and 11 * 0.85 = 9.35 becomes 9.
    // The middle, 26, is half way up the box, from 11 to 41, clear of the round corners.
    const int left = RoundToInt(11 * scale), bottom = left, middle = RoundToInt(26 * scale);
    EXPECT_EQ(At(left - 1, middle), BLACK_PIXEL) << scale;
    EXPECT_EQ(At(left, middle), GREEN_PIXEL) << scale;
    EXPECT_EQ(At(left + 1, middle), RED_PIXEL) << scale;
    EXPECT_EQ(At(left, bottom), BLACK_PIXEL) << scale;
    // One unit is 1.25 or 0.85 pixels high here, yet the line must fill exactly one row, with
    // black above and below.
    const int line = RoundToInt(55 * scale);
    EXPECT_EQ(At(30, line), WHITE_PIXEL) << scale;
    EXPECT_EQ(At(30, line - 1), BLACK_PIXEL) << scale;
    EXPECT_EQ(At(30, line + 1), BLACK_PIXEL) << scale;
  }
}

TEST_F(CanvasDrawing, TransparentColoursMixOnce) {
  DrawList list;
  list.Quad(nullptr, {0, 0, 50, 100}, {}, WHITE.WithAlpha(0.5f));
  list.Box({.rect = {0, 0, 100, 50}, .fill = RED.WithAlpha(0.5f)});
  list.Box({.rect = {60, 60, 30, 30}, .fill = RED, .border = 10, .borderColor = GREEN.WithAlpha(0.5f)});
  Show(list);
  EXPECT_EQ(At(20, 80), (Pixel{128, 128, 128}));
  EXPECT_EQ(At(80, 20), (Pixel{128, 0, 0}));
  // The white leaves 128 in each channel; half red over it gives 64 + 128, about 191, for red and
  // 64 for the others.
  EXPECT_EQ(At(20, 20), (Pixel{191, 64, 64}));
  EXPECT_EQ(At(65, 75), (Pixel{128, 128, 0}));  // a border lies on the fill
  EXPECT_EQ(At(75, 75), RED_PIXEL);
}

TEST_F(CanvasDrawing, PicturesStandUprightAndHaveCleanEdges) {
  Picture picture(2, 2);
  // Rows run from the top: red and green, then blue and a clear pixel. On the screen red is
  // therefore at the upper left.
  const uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 0, 0, 0, 0};
  picture.pixels.assign(std::begin(pixels), std::end(pixels));
  const auto texture = std::make_shared<Texture>(picture, Texture::Filter::NEAREST);
  DrawList list;
  list.Quad(texture, {0, 0, 20, 20}, {0, 0, 1, 1}, WHITE);
  // Column 1 of row 0, counted from the top, which is the green pixel.
  list.Quad(texture, {40, 0, 20, 20}, texture->Part(1, 0, 1, 1), WHITE);
  list.Box({.rect = {0, 40, 40, 40}, .radius = 20, .texture = texture});

  // White beside a clear pixel whose colour is black: half way it must be white still, not grey.
  Picture edge(2, 1);
  for (int i = 0; i < 4; ++i) edge.At(0, 0)[i] = 255;
  list.Quad(nullptr, {60, 60, 40, 40}, {}, WHITE);
  list.Quad(std::make_shared<Texture>(edge), {60, 60, 40, 40}, {0, 0, 1, 1}, WHITE);
  Show(list);

  EXPECT_EQ(At(5, 15), RED_PIXEL);
  EXPECT_EQ(At(15, 15), GREEN_PIXEL);
  EXPECT_EQ(At(5, 5), (Pixel{0, 0, 255}));
  EXPECT_EQ(At(15, 5), BLACK_PIXEL);
  EXPECT_EQ(At(50, 10), GREEN_PIXEL);
  EXPECT_EQ(At(10, 70), RED_PIXEL);
  EXPECT_EQ(At(1, 79), BLACK_PIXEL);  // outside the round corner
  // Blending the colours without regard to alpha would give half-transparent grey here, and 0.5 *
  // 0.5 + 0.5 = 0.75 of white over the white ground.
  EXPECT_EQ(At(80, 80), WHITE_PIXEL);

  // Only row 0 is announced as changed. Its red pixel turns yellow in the next frame although the
  // list is the same, and the blue one in row 1 stays.
  texture->Change(0, 1).At(0, 0)[1] = 255;
  Show(list);
  EXPECT_EQ(At(5, 15), (Pixel{255, 255, 0}));
  EXPECT_EQ(At(5, 5), (Pixel{0, 0, 255}));
}

TEST_F(CanvasDrawing, ClipsCutEverythingAndNest) {
  DrawList list;
  list.PushClip({10, 10, 50, 50});
  // The inner clip is cut by the outer one: x from 30 to 60 and y from 10 to 40 remain, though it
  // asks for more on the right and below.
  list.PushClip({30, 0, 100, 40});
  list.Box({.rect = {0, 0, 100, 100}, .radius = 4, .fill = RED});
  list.PopClip();
  // With the inner clip popped, the triangle is cut by the outer one alone, which ends at x = 60:
  // 55 is painted and 61 is not.
  const DrawVertex corners[] = {{{0, 50}, {}, ~0u}, {{100, 50}, {}, ~0u}, {{100, 100}, {}, ~0u}};
  const uint32_t triangle[] = {0, 1, 2};
  list.Triangles(nullptr, corners, triangle);
  list.PopClip();
  Show(list);
  EXPECT_EQ(At(30, 10), RED_PIXEL);
  EXPECT_EQ(At(59, 39), RED_PIXEL);
  for (const auto& [x, y] : {std::pair{29, 20}, {40, 40}, {60, 20}, {40, 9}}) EXPECT_EQ(At(x, y), BLACK_PIXEL) << x;
  EXPECT_EQ(At(55, 52), WHITE_PIXEL);
  EXPECT_EQ(At(61, 52), BLACK_PIXEL);
}

TEST_F(CanvasDrawing, RingsRunClockwiseFromTheTop) {
  DrawList list;
  // The radius is the outer edge and the width goes inwards. The pixel at 75, 75 is about 35 from
  // the centre, within 30 to 40; the green ring covers 15 to 25.
  list.Ring({.center = {50, 50}, .radius = 40, .width = 10, .to = 90, .color = RED});
  list.Ring({.center = {50, 50}, .radius = 25, .width = 10, .from = 90, .to = 360, .color = GREEN});
  Show(list);
  EXPECT_EQ(At(75, 75), RED_PIXEL);
  EXPECT_EQ(At(25, 75), BLACK_PIXEL);
  EXPECT_EQ(At(75, 25), BLACK_PIXEL);
  EXPECT_EQ(At(64, 64), BLACK_PIXEL);
  for (const auto& [x, y] : {std::pair{36, 64}, {36, 36}, {64, 36}}) EXPECT_EQ(At(x, y), GREEN_PIXEL) << x << ' ' << y;
}

TEST_F(CanvasDrawing, PolygonsAndLinesFollowTheTransform) {
  DrawList list;
  const Vector2 diamond[] = {{0, 20}, {-20, 0}, {0, -20}, {20, 0}};
  list.SetTransform(Matrix4::Transform({30, 70, 0}, Quaternion::AngleAxis(45, FORWARD), {1, 1, 1}));
  list.Polygon({.points = diamond, .fill = RED, .border = 3, .borderColor = GREEN});
  // Without this reset the line below would be turned and moved like the polygon.
  list.SetTransform({});
  list.Line({10, 10}, {90, 40}, 6, GREEN);
  Show(list);
  // Turned by 45 degrees it is an upright square with sides of 28.
  EXPECT_EQ(At(42, 82), GREEN_PIXEL);
  EXPECT_EQ(At(39, 79), RED_PIXEL);
  // The diamond's corner would reach x = 50 if it weren't turned; the turned square ends at about
  // 44.
  EXPECT_EQ(At(46, 70), BLACK_PIXEL);
  EXPECT_EQ(At(50, 25), GREEN_PIXEL);
  EXPECT_EQ(At(50, 32), BLACK_PIXEL);
}

TEST(DrawList, NeighboursShareABatchAndHiddenThingsAreLeftOut) {
  DrawList list;
  const auto texture = std::make_shared<Texture>(Picture(4, 4));
  for (int i = 0; i < 10; ++i) list.Box({.rect = {i * 10.0f, 0, 8, 8}});
  list.Quad(texture, {0, 0, 8, 8}, {0, 0, 1, 1}, WHITE);
  list.Quad(texture, {8, 0, 8, 8}, {0, 0, 1, 1}, WHITE);
  EXPECT_EQ(list.Batches().size(), 2u);
  // Both things added under this clip lie wholly outside it, so they must add neither a batch nor
  // anything to the extent, which ends with the tenth box at 90 + 8 = 98.
  list.PushClip({0, 0, 50, 50});
  list.Box({.rect = {60, 0, 8, 8}});
  list.Quad(texture, {0, 51, 8, 8}, {0, 0, 1, 1}, WHITE);
  EXPECT_EQ(list.Batches().size(), 2u);
  EXPECT_EQ(list.Extent(), (Rect{0, 0, 98, 8}));
}

}  // namespace
}  // namespace engine
