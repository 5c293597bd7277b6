// The map slides on for a moment after a finger flicked it.
#pragma once
#include "engine/base/math.h"

namespace corvantis {

class Glide {
 public:
  // A finger moved by so many pixels in this frame.
  void Track(engine::Vector2 pixels, float seconds);
  // The finger left.
  void Start();
  void Stop() { *this = {}; }

  bool IsRunning() const { return elapsed_ < duration_; }
  // How far the map slides in this frame, in world units.
  engine::Vector2 Advance(float seconds);

 private:
  engine::Vector2 direction_;
  float speed_ = 0;
  float elapsed_ = 0, duration_ = 0;
};

}  // namespace corvantis
