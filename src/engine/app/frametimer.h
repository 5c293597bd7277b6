// Finds the frames that make the game falter: logs each that keeps the main thread busy for longer than `limit`.
// It counts the processor's time, so that other programs don't change the figures.
#pragma once
#include <string>

namespace engine {

class FrameTimer {
 public:
  double limit = 0;  // milliseconds; 0: none is logged

  void Begin();
  void End(const std::string& lastCommand) const;

 private:
  double begin_ = 0;
};

}  // namespace engine
