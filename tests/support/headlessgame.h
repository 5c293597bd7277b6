// The program without a window, with the game's own data and texts and an empty folder for the player.
#pragma once
#include <functional>
#include <stdexcept>

#include "engine/app/application.h"
#include "engine/ui/screen.h"
#include "support/datafolder.h"
#include "support/gametexts.h"
#include "support/keepsettings.h"
#include "support/temporaryfolder.h"

class HeadlessGame {
 public:
  explicit HeadlessGame(uint64_t seed = 1, engine::Vector2Int size = {1600, 900})
      : application("Test", "1.2",
                    {.headless = true, .size = size, .seed = seed, .userData = folder.Path(), .data = DataFolder()}) {}
  ~HeadlessGame() { engine::Screen::Set(screen_); }

  // Frames of a sixtieth of a second. Throws where ten minutes of them aren't enough.
  void RunUntil(const std::function<bool()>& done) {
    for (int frame = 0; !done(); ++frame) {
      if (frame == 36'000) throw std::runtime_error("waited in vain");
      application.Frame();
    }
  }
  // Throws what the routine threw.
  void Run(engine::Routine routine) {
    RunUntil([&] { return routine.Step(), routine.Done(); });
  }
  // As in a window, where frames don't wait for them. The clock stands.
  void FrameBesideWorkers() {
    application.jobs.DeliverResults();
    application.world.Update();
    application.world.EndFrame();
  }

  const TemporaryFolder folder;  // the player's

 private:
  const engine::Screen screen_ = engine::Screen::Current();
  const GameTexts texts_;
  const KeepSettings settings_;

 public:
  engine::Application application;
};
