// How fast the camera zooms: the wheel pushes it and it dies away, a key that is held keeps it steady.
#pragma once

namespace corvantis {

class ZoomVelocity {
 public:
  // It is fed this often whatever the frame rate, so that a notch of the wheel goes equally far on every machine.
  static constexpr float TICK = 1.0f / 60;

  void TurnWheel(float notches) { notches_ += notches; }
  // Lets time pass with a key held (1: in, -1: out, 0: none). Gives the factor by which the height changes.
  float Advance(float seconds, int key, float scrollSpeed);

 private:
  void Tick(int key);
  void Feed(float input);

  float scroll_ = 0;  // -1 to 1; above 0 it zooms in
  float notches_ = 0;
  float untilTick_ = 0;
};

}  // namespace corvantis
