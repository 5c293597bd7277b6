// Draws small frames off-screen and looks at their pixels.
#pragma once
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <memory>
#include <ostream>

#include "engine/graphics/camera.h"
#include "engine/graphics/drawlist.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/renderqueue.h"
#include "engine/graphics/window.h"

namespace engine {

struct Pixel {
  int red, green, blue;

  // The driver may round otherwise by one.
  bool operator==(const Pixel& o) const {
    // Each channel may differ by up to two, so 128 matches 126 to 130. Equality in this sense
    // isn't transitive.
    return std::abs(red - o.red) <= 2 && std::abs(green - o.green) <= 2 && std::abs(blue - o.blue) <= 2;
  }
  friend std::ostream& operator<<(std::ostream& out, const Pixel& p) {
    return out << '(' << p.red << ' ' << p.green << ' ' << p.blue << ')';
  }
};
inline constexpr Pixel BLACK_PIXEL{0, 0, 0}, WHITE_PIXEL{255, 255, 255}, RED_PIXEL{255, 0, 0}, GREEN_PIXEL{0, 255, 0};
inline constexpr Color RED{1, 0, 0}, GREEN{0, 1, 0}, BLUE{0, 0, 1};

// Fixture that keeps one window and one renderer for all tests of a suite, created by the first
// SetUp that finds none. The camera and the last frame belong to the single test. Show draws a
// whole frame and reads it back, and At then looks into that copy.
class Offscreen : public testing::Test {
 protected:
  static constexpr int SIZE = 100;

  static void TearDownTestSuite() {
    // The renderer was built on the window, so it has to go first.
    renderer.reset();
    window.reset();
  }
  void SetUp() override {
    if (!renderer) {
      try {
        window = std::make_unique<Window>(WindowOptions{.title = "test", .size = {SIZE, SIZE}, .offscreen = true});
        renderer = std::make_unique<Renderer>(*window);
      } catch (const std::exception& failure) {
        // The skip leaves SetUp at once, but TearDown still runs, which is why it asks whether
        // there is a renderer.
        GTEST_SKIP() << "Nothing can be drawn here: " << failure.what();
      }
    }
    // Looks down on the ground; one unit is ten pixels, the origin in the middle.
    camera.position = {0, 10, 0};
    camera.rotation = Quaternion::Euler({90, 0, 0});
    camera.orthographic = true;
    camera.screenSize = {SIZE, SIZE};
  }
  void TearDown() override {
    if (renderer) {
      // Blames a GL error on the test that caused it instead of the next one.
      EXPECT_EQ(glGetError(), static_cast<GLenum>(GL_NO_ERROR));
    }
  }

  void Show(const DrawList& list, float scale = 1) {
    renderer->Begin();
    renderer->Draw(list, scale);
    renderer->Present();
    frame = renderer->ReadScreen();
  }
  void Show(const RenderQueue& queue) {
    renderer->Begin();
    renderer->Draw(queue, camera);
    renderer->Present();
    frame = renderer->ReadScreen();
  }
  // Counted from the bottom left.
  static Pixel At(const Picture& picture, int x, int y) {
    // Picture rows count from the top, so y is turned over: in a frame 100 high, y = 0 is row 99.
    const uint8_t* pixel = picture.At(x, picture.height - 1 - y);
    return {pixel[0], pixel[1], pixel[2]};
  }
  Pixel At(int x, int y) const { return At(frame, x, y); }

  static inline std::unique_ptr<Window> window;
  static inline std::unique_ptr<Renderer> renderer;
  Camera camera;
  Picture frame;
};

}  // namespace engine
