// While one lives the game stands, deaf to keys and the wheel, its sounds muted and the pointer hidden. They may
// overlap: the last to end gives everything back, and a game that the player had paused stays paused.
#pragma once
#include <optional>

#include "calendar/timecontroller.h"

namespace corvantis {

class Intermission {
 public:
  Intermission();
  ~Intermission();
  Intermission(const Intermission&) = delete;
  Intermission& operator=(const Intermission&) = delete;

  // A film or a cut-scene is on the screen.
  static bool IsOn() { return count_ > 0; }
  // Films and cut-scenes see to it that they are over soon.
  static void End() { isEnding_ = IsOn(); }
  static bool IsEnding() { return isEnding_; }

 private:
  static inline int count_ = 0;
  static inline bool isEnding_ = false;
  static inline std::optional<StoppedClock> stoppedClock_;
};

}  // namespace corvantis
