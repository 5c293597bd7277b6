// The program without a window, with the game's own data and texts and an empty folder for the player.
#pragma once
#include <functional>
#include <stdexcept>

#include "engine/app/application.h"
#include "support/datafolder.h"
#include "support/gametexts.h"
#include "support/keepsettings.h"
#include "support/temporaryfolder.h"

class HeadlessGame {
 public:
  explicit HeadlessGame(uint64_t seed = 1)
      : application("Test", "1", {.headless = true, .seed = seed, .userData = user_.Path(), .data = DataFolder()}) {}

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

 private:
  const TemporaryFolder user_;
  const GameTexts texts_;
  const KeepSettings settings_;

 public:
  engine::Application application;
};
