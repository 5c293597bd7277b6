/*
 * Checks the window's own part: the error without a display, resizing, handing on SDL events, and
 * textures that are used with a second renderer. Apart from the first, the tests share the
 * fixture's window, so a change to it lasts into the next test.
 */
#include "engine/graphics/window.h"

#include <SDL2/SDL.h>

#include "engine/graphics/offscreen.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

TEST(Window, SaysWhenThereIsNoDisplay) {
  if (std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER"))
    GTEST_SKIP() << "There is a display here";
  try {
    Window window({.title = "test"});
    GTEST_SKIP() << "SDL found a display by itself";
  } catch (const std::runtime_error& failure) {
    EXPECT_NE(std::string(failure.what()).find("no display"), std::string::npos) << failure.what();
  }
}

using OffscreenWindow = Offscreen;

TEST_F(OffscreenWindow, TheFrameFollowsItsSize) {
  EXPECT_EQ(window->Size(), (Vector2Int{SIZE, SIZE}));
  // The window stays at 160 x 90 for the tests that follow in this suite; their pixels have to fit
  // both sizes.
  window->Resize({160, 90});
  DrawList list;
  list.Box({.rect = {150, 80, 10, 10}, .fill = RED});
  Show(list);
  EXPECT_EQ(frame.width, 160);
  EXPECT_EQ(frame.height, 90);
  EXPECT_EQ(At(155, 85), RED_PIXEL);
}

TEST_F(OffscreenWindow, HandsOnEventsAndRemembersTheWishToClose) {
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  SDL_PushEvent(&quit);
  int quits = 0;
  // The callback must see the quit event as well, although the window notes it for IsClosing.
  window->Poll([&](const SDL_Event& event) { quits += event.type == SDL_QUIT; });
  EXPECT_EQ(quits, 1);
  EXPECT_TRUE(window->IsClosing());
}

// What was drawn once must not hold on to a card that is gone.
TEST_F(OffscreenWindow, TexturesOutliveTheirRenderer) {
  Picture white(1, 1);
  white.pixels.assign(4, 255);
  const auto texture = std::make_shared<Texture>(white);
  DrawList list;
  list.Quad(texture, {0, 0, 50, 50}, {0, 0, 1, 1}, GREEN);
  for (int i = 0; i < 2; ++i) {
    Show(list);
    EXPECT_EQ(At(20, 20), GREEN_PIXEL);
    // The old renderer goes before the new one is made on the same window. The texture was already
    // drawn by the old one, so the second round works only if it is uploaded afresh.
    renderer.reset();
    renderer = std::make_unique<Renderer>(*window);
  }
}

}  // namespace
}  // namespace engine
