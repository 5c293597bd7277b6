// The whole program without a window, with a folder of its own for the player, and a player who points and clicks.
#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "engine/app/application.h"
#include "engine/files/folders.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/ui/text.h"
#include "support/datafolder.h"
#include "support/keepsettings.h"
#include "support/temporaryfolder.h"

// Runs a headless application frame by frame and plays it through its input and console, finding
// elements by their names in the world. Global folders, screen and settings are held by members
// around the application. Steps that wait do so by running frames, so nothing moves on between
// calls.
class TestGame {
  struct KeepSurroundings {
    engine::Folders folders = engine::GameFolders();
    engine::Screen screen = engine::Screen::Current();
    ~KeepSurroundings() {
      engine::SetGameFolders(folders);
      engine::Screen::Set(screen);
    }
  };
  // These two come before the folder and the application, so they are built first and destroyed
  // last: they note the state before the application changes it and outlive it.
  KeepSettings settings_;
  KeepSurroundings surroundings_;

 public:
  explicit TestGame(engine::Vector2Int size = {1600, 900})
      : application("Corvantis", "1.2",
                    {.headless = true, .size = size, .seed = 1, .userData = folder.Path(), .data = DataFolder()}) {}

  void Frames(int count) {
    while (count-- > 0) application.Frame();
  }
  // Counts 60 frames to the second and rounds to the nearest: 0.51 s is 30.6 frames, so 31 run.
  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }
  // False where it doesn't come about.
  bool Until(const std::function<bool()>& condition) {
    // Gives up after 10,000 frames, about 166 s of play. The condition is asked before the first
    // frame and once more at the end, so it should have no side effects.
    for (int frame = 0; frame < 10'000 && !condition(); ++frame) application.Frame();
    return condition();
  }

  // By the names of elements.
  bool Shows(const std::string& name) const { return application.world.FindObject(name); }
  engine::SceneObject& Shown(const std::string& name) const {
    if (!Shows(name)) throw std::runtime_error("nothing named " + name + " is shown");
    return *application.world.FindObject(name);
  }
  std::string TextOf(const std::string& name) const { return Shown(name).GetInChildren<engine::Text>()->GetText(); }
  engine::Rect PlaceOf(const std::string& name) const { return engine::Rectangle::Of(Shown(name))->OnScreen(); }
  void Click(const std::string& name) {
    // The click lands at a place on the screen, so an element that covers the centre of this one
    // may take it.
    application.input.MoveMouse(PlaceOf(name).Center());
    application.console.Run("click");
    Frames(2);
  }
  void Press(int key) {
    application.console.Run("key " + std::to_string(key));
    Frames(2);
  }

  // Before the application, which gets its path and must be gone before the folder is deleted.
  TemporaryFolder folder;
  engine::Application application;
};
