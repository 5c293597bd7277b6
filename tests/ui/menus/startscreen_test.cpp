/*
 * Starts the whole application headless and has it quit through the start screen's own button, at
 * three window sizes. Game keeps the application together with a folder for its user data, and Run
 * defines the scene inside the start callback and hands back the exit code. The checks hang on the
 * next scene load, so they have to be registered before Run is called.
 */
#include "ui/menus/startscreen.h"

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/files/file.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using namespace engine;

struct Game {
  explicit Game(Vector2Int size)
      : application("Corvantis", "1.2",
                    {.headless = true, .size = size, .frames = 100, .userData = folder.Path(), .data = DATA_FOLDER}) {}
  int Run(const std::function<void()>& start = nullptr) {
    return application.Run(
        [&] {
          StartScreen::DefineScene();
          if (start) start();
        },
        StartScreen::SCENE);
  }

  // Must stay above application: members are built in this order, and the application's
  // constructor is given this folder's path.
  TemporaryFolder folder;
  Application application;
};

TEST(StartScreenTest, TheGameStartsAndIsLeftFromHere) {
  for (const Vector2Int size : {Vector2Int{1600, 900}, Vector2Int{720, 1280}, Vector2Int{1024, 600}}) {
    Game game(size);
    World& world = game.application.world;
    world.OnNextSceneLoaded([&](const std::string&) {
      Canvas::LayOutAll();
      EXPECT_EQ(world.FindObject("version")->Get<Text>()->GetText(), "Version 1.2");
      const Rect quit = Rectangle::Of(*world.FindObject("quitButton"))->OnScreen();
      EXPECT_TRUE(Rect(0, 0, size.x, size.y).Contains(quit.Min()) && quit.Right() < size.x && quit.Top() < size.y);
      game.application.input.MoveMouse(quit.Center());
      game.application.console.Run("click");
    });
    EXPECT_EQ(game.Run(), 0);
    // The run is capped at 100 frames, so a lower count shows that the click ended it and not the
    // cap.
    EXPECT_LT(TheClock().Frame(), 100);
  }
}

}  // namespace
}  // namespace corvantis
